import { useState } from 'react'
import { FileOpenClient } from '@pages/channels'
import { useFileDialogId } from '@pages/features/shared'
import {
  NormalStudentConfigSender,
  SettingsStore,
  StudentConfigType,
  studentDirChoices,
  type StudentDownloadDir,
} from '@pages/stores/settings'
import {
  Button,
  CheckIcon,
  CloseIcon,
  DropdownSelect,
  EllipsisText,
  MoreHorizontalIcon,
  TextInput,
} from '@pages/ui-kit'
import { customDir, isNewDir, nameOfDir } from './downloadDirChoice'
import styles from './StudentDownloadDirSetting.module.css'

/** Where student devices store the files they are sent. */
export function StudentDownloadDirSetting() {
  const stored = SettingsStore((settings) => settings.studentDownloadDirSettingWithNoLogin)
  const [isEditing, setEditing] = useState(false)

  function save(edited: StudentDownloadDir | undefined) {
    setEditing(false)
    if (!edited || !isNewDir(stored, edited)) return
    SettingsStore.set({ studentDownloadDirSettingWithNoLogin: edited })
    void NormalStudentConfigSender.send([StudentConfigType.studentStorage])
  }

  return (
    <div>
      {isEditing ? (
        <DirEditor stored={stored} onSave={save} onCancel={() => setEditing(false)} />
      ) : (
        <div className={styles.dir}>
          <Button type="text" onClick={() => setEditing(true)}>
            <EllipsisText className={styles.shown} ellipsis text={nameOfDir(stored)} />
            <MoreHorizontalIcon />
          </Button>
        </div>
      )}
      <div className={styles.hint}>下发资料默认存储路径</div>
    </div>
  )
}

interface DirEditorProps {
  stored: StudentDownloadDir | undefined
  onSave: (edited: StudentDownloadDir | undefined) => void
  onCancel: () => void
}

function DirEditor({ stored, onSave, onCancel }: DirEditorProps) {
  const [edited, setEdited] = useState(stored)
  const choices = studentDirChoices()
  const dialogId = useFileDialogId()

  async function browse() {
    const path = await FileOpenClient.selectOneDir(undefined, dialogId)
    if (path) setEdited(customDir(path))
  }

  return (
    <div className={styles.dir}>
      <DropdownSelect
        data={choices}
        getkey={({ dirUid }) => dirUid}
        selected={choices.filter(({ dirUid }) => dirUid === edited?.dirUid)}
        onItemRender={({ dirName }) => dirName}
        onSelectChange={([{ dirUid }]) => setEdited({ dirUid })}
        trigger={['click']}
        style={{ width: 260, height: choices.length * 32 + 12 }}
      >
        <div>
          <TextInput
            autoFocus
            placeholder="请输入"
            style={{ width: 240 }}
            value={nameOfDir(edited)}
            onChange={({ target }) => setEdited(customDir(target.value))}
          />
        </div>
      </DropdownSelect>
      <Button type="link" onClick={browse}>
        浏览
      </Button>
      <Button type="text" title="取消" icon={<CloseIcon />} onClick={onCancel} />
      <Button type="text" title="确认" icon={<CheckIcon />} onClick={() => onSave(edited)} />
    </div>
  )
}
