/*
 * Draws the fields in which a teacher says where downloads go and, if asked, for which days. The
 * whole choice lives in one state object, which the path field, the folder dialog, the desktop
 * lookup and the date picker each change in part. An effect hands every new state to onChange, so
 * the owner of the dialog always has the latest one and can judge it with isWholePath.
 */
import { DatePicker } from 'antd'
import { useEffect, useState } from 'react'
import { FileOpenClient } from '@pages/channels'
import { useFileDialogId } from '@pages/features/shared'
import { Button, FileNameLabel, TextInput } from '@pages/ui-kit'
import styles from './DownloadChoiceForm.module.css'

export interface DownloadItem {
  name: string
  ext?: string
}

export interface DownloadChoice {
  /** The folder to put the files into. */
  path: string
  /** Days as "YYYY-MM-DD". */
  dates: string[]
}

/** Others would begin in the folder that this program was started from. */
export const isWholePath = (path: string) => /^(\/|\\\\|[a-z]:[\\/])/i.test(path)

interface DownloadChoiceFormProps {
  items: DownloadItem[]
  asksForDates: boolean
  /** Chosen before; empty for the desktop. */
  lastPath: string
  onChange: (choice: DownloadChoice) => void
}

export function DownloadChoiceForm({ items, asksForDates, lastPath, onChange }: DownloadChoiceFormProps) {
  const [choice, setChoice] = useState<DownloadChoice>({ path: lastPath, dates: [] })
  // Also runs after the first render, so the owner learns the starting path. onChange has to stay
  // the same function between renders, else it is called again without a new choice.
  useEffect(() => onChange(choice), [choice, onChange])
  const setPath = (path: string) => setChoice((current) => ({ ...current, path }))

  useEffect(() => {
    // A folder chosen before wins, and the desktop isn't looked up.
    if (lastPath) return
    // The answer can come late: a path typed or picked meanwhile is kept.
    const takeDesktop = (desktop: string) =>
      setChoice((current) => (current.path ? current : { ...current, path: desktop }))
    // Without a desktop folder the teacher names one.
    FileOpenClient.getPath('desktop').then(takeDesktop, () => {})
  }, [lastPath])

  const dialogId = useFileDialogId()
  async function browse() {
    const chosen = await FileOpenClient.selectOneDir(choice.path, dialogId)
    // Without a chosen folder the path stays as it was.
    if (chosen) setPath(chosen)
  }

  return (
    <div className={styles.form}>
      {items.length === 1 ? (
        <FileNameLabel name={items[0].name} extIcon={items[0].ext} />
      ) : (
        <div>{items.length}个文件</div>
      )}
      {asksForDates && (
        <div className={styles.row}>
          <span className={styles.label}>日期：</span>
          <DatePicker
            multiple
            className={styles.field}
            maxTagCount="responsive"
            placeholder="请选择日期"
            onChange={(_, dates) => setChoice((current) => ({ ...current, dates: [dates ?? []].flat() }))}
          />
        </div>
      )}
      <div className={styles.row}>
        <span className={styles.label}>下载到：</span>
        <TextInput
          className={styles.field}
          value={choice.path}
          allowError={Boolean(choice.path) && !isWholePath(choice.path)}
          errorText="请输入完整路径，或点击“浏览”选择"
          onChange={({ target }) => setPath(target.value)}
        />
        <Button onClick={() => void browse()}>浏览</Button>
      </div>
    </div>
  )
}
