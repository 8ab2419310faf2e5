import { onceClassEnds, openQuestion } from '@pages/features/shared'
import { TextInput } from '@pages/ui-kit'

/** Gives the trimmed name, or nothing when the teacher declines. */
export function askGroupName(): Promise<string | undefined> {
  let name = ''
  return new Promise((resolve) => {
    const dialog = openQuestion({
      title: '创建分组',
      icon: null,
      content: (
        <TextInput
          autoFocus
          allowClear
          showCount
          maxLength={10}
          placeholder="请输入分组名称"
          style={{ width: '100%' }}
          onChange={({ target }) => {
            name = target.value.trim()
            dialog.update({ okButtonProps: { disabled: !name } })
          }}
        />
      ),
      okText: '确 定',
      okButtonProps: { disabled: true },
      cancelText: '取 消',
      onOk: () => (name ? resolve(name) : false),
      onCancel: () => resolve(undefined),
    })
    onceClassEnds(() => {
      dialog.destroy()
      resolve(undefined)
    })
  })
}
