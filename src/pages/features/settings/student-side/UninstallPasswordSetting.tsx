import { useState } from 'react'
import { MervikClient } from '@pages/channels'
import { NormalStudentConfigSender, SettingsStore, StudentConfigType } from '@pages/stores/settings'
import { Button, CheckIcon, CloseIcon, showMessage, TextInput } from '@pages/ui-kit'
import styles from './UninstallPasswordSetting.module.css'

const allowed = /^[A-Za-z0-9^@%&',;=?$."]*$/
const notAllowed = '不支持输入特殊字符和空白字符'

/** Asked on a student device before the student client can be removed. It is never shown. */
export function UninstallPasswordSetting() {
  const [isEditing, setEditing] = useState(false)

  function edit() {
    MervikClient.push('change_student_password')
    setEditing(true)
  }

  if (isEditing) return <PasswordEditor onClose={() => setEditing(false)} />
  return (
    <div className={styles.password}>
      {/* Always six, so that they tell nothing of its length. */}
      <span className={styles.dots}>••••••</span>
      <Button type="link" className={styles.edit} onClick={edit}>
        修改密码
      </Button>
    </div>
  )
}

function PasswordEditor({ onClose }: { onClose: () => void }) {
  const [entry, setEntry] = useState(() => SettingsStore.get().forStudentSetting.studentUninstallPassword ?? '')
  const [errorText, setErrorText] = useState('')

  function type(next: string) {
    setEntry(next)
    setErrorText(allowed.test(next) ? '' : notAllowed)
  }
  function confirm() {
    if (errorText) return void showMessage({ type: 'warning', msg: errorText })
    onClose()
    SettingsStore.get().setUnInstallPassword(entry)
    void NormalStudentConfigSender.send([StudentConfigType.uninstall])
    showMessage({ type: 'success', msg: '修改成功' })
  }

  return (
    <div className={styles.password}>
      <TextInput
        autoFocus
        type="password"
        alwaysMasked
        maxLength={16}
        className={styles.field}
        value={entry}
        onChange={({ target }) => type(target.value)}
        onEnter={confirm}
      />
      <Button type="text" title="取消" icon={<CloseIcon />} className={styles.tool} onClick={onClose} />
      <Button type="text" title="确认" icon={<CheckIcon />} className={styles.tool} onClick={confirm} />
    </div>
  )
}
