import { Select } from 'antd'
import type { Dispatch, ReactNode, SetStateAction } from 'react'
import { FileOpenClient } from '@pages/channels'
import { useFileDialogId } from '@pages/features/shared'
import { Button, joinClasses, TextInput } from '@pages/ui-kit'
import type { ManualCommand } from '../remoteCommandStore'
import styles from './ManualCommandForm.module.css'

/** How the program's window opens. */
const windowModes = [
  { label: '默认', value: '0' },
  { label: '最小化', value: '2' },
  { label: '最大化', value: '1' },
]

interface ManualCommandFormProps {
  command: ManualCommand
  onChange: Dispatch<SetStateAction<ManualCommand>>
}

export function ManualCommandForm({ command, onChange }: ManualCommandFormProps) {
  const dialogId = useFileDialogId()
  // More may be typed while a program is looked for.
  const change = (changes: Partial<ManualCommand>) => onChange((current) => ({ ...current, ...changes }))

  async function browse() {
    const [path] = await FileOpenClient.showOpenDialog({
      title: '命令路径',
      buttonLabel: '选择',
      properties: ['openFile'],
      dialogId,
    })
    if (path) change({ path })
  }

  return (
    <div className={styles.form}>
      <Field label="命令路径" isRequired>
        <TextInput
          className={styles.field}
          value={command.path}
          maxLength={2000}
          autoFocus
          allowClear
          onChange={({ target }) => change({ path: target.value })}
        />
        <Button onClick={() => void browse()}>浏 览</Button>
      </Field>
      <Field label="命令名称" isRequired>
        <TextInput
          className={styles.field}
          value={command.name}
          maxLength={300}
          onChange={({ target }) => change({ name: target.value })}
        />
      </Field>
      <Field label="命令参数">
        <TextInput
          className={styles.field}
          value={command.params ?? ''}
          maxLength={500}
          onChange={({ target }) => change({ params: target.value })}
        />
      </Field>
      <Field label="窗口模式">
        <Select
          className={joinClasses(styles.field, styles.select)}
          options={windowModes}
          value={command.runmode ?? '0'}
          onChange={(runmode) => change({ runmode })}
        />
      </Field>
    </div>
  )
}

const Field = ({ label, isRequired, children }: { label: string; isRequired?: boolean; children: ReactNode }) => (
  <div className={styles.row}>
    <span className={joinClasses(styles.label, isRequired && styles.required)}>{label}</span>
    {children}
  </div>
)
