import { type ChangeEvent, type ReactNode, useRef } from 'react'
import { useMyFileActions } from '@pages/features/cloud-files'
import { cloudFilesStore, showFileToast } from '@pages/files'
import { EmptyImage, Empty, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import styles from './MyFileEmpty.module.css'

/** What to begin with. */
export function MyFileEmpty() {
  const { selectNeedUploadFiles, enableCreateFolder } = useMyFileActions()
  const input = useRef<HTMLInputElement>(null)

  function choose() {
    // The same files can be chosen again.
    input.current!.value = ''
    input.current!.click()
  }

  async function upload({ target }: ChangeEvent<HTMLInputElement>) {
    const { success, msg } = await selectNeedUploadFiles([...(target.files ?? [])])
    if (success) cloudFilesStore.get().refreshResources()
    else showFileToast({ msg })
  }

  return (
    <Empty image={EmptyImage.fileEmpty} title="当前暂无文件，快来上传吧">
      <input ref={input} type="file" multiple hidden onChange={(event) => void upload(event)} />
      <div className={styles.choices}>
        <Choice icon="upload-simple" onClick={choose}>
          上传本地文件
        </Choice>
        <Choice icon="folder-plus" onClick={enableCreateFolder}>
          新建文件夹
        </Choice>
      </div>
    </Empty>
  )
}

const Choice = (props: { icon: ToolIconName; onClick: () => void; children: ReactNode }) => (
  <button type="button" className={styles.choice} onClick={props.onClick}>
    <ToolIcon name={props.icon} />
    {props.children}
  </button>
)
