import { Tooltip } from 'antd'
import { FileOpenClient, MervikClient } from '@pages/channels'
import { useFileDialogId } from '@pages/features/shared'
import { SettingsStore } from '@pages/stores/settings'
import { EllipsisText, MoreHorizontalIcon } from '@pages/ui-kit'
import { SettingsHint } from '../SettingsRow'
import styles from './HomeworkDirSetting.module.css'

/** Where homework is stored while nobody is signed in. */
export function HomeworkDirSetting() {
  const dir = SettingsStore(({ fileStorageDirSetting }) => fileStorageDirSetting?.homeworkDir)
  const dialogId = useFileDialogId()

  async function choose() {
    const chosen = await FileOpenClient.selectOneDir(dir, dialogId)
    if (!chosen) return
    MervikClient.push('adjust_file_path')
    SettingsStore.get().setHomeworkDir(chosen)
  }

  return (
    <>
      <Tooltip title={dir} placement="bottom" arrow={false} mouseEnterDelay={0.5}>
        <button type="button" className={styles.field} onClick={() => void choose()}>
          <EllipsisText ellipsis text={dir} title={null} className={styles.dir} />
          <MoreHorizontalIcon />
        </button>
      </Tooltip>
      <SettingsHint underCheckbox={false}>免登录模式下，学生作业默认存储路径</SettingsHint>
    </>
  )
}
