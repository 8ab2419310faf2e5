import { useState } from 'react'
import { useIsOpen } from '@pages/features/shared'
import { Button, LeaveButton, inputPatterns, Modal, TextInput } from '@pages/ui-kit'
import type { TempDevice } from './createTempDeviceAdding'
import styles from './TempDeviceAddDialog.module.css'

const nameMaxLength = 30

interface TempDeviceAddDialogProps {
  onClose: () => void
  /** Tells whether the device was added. */
  onConfirm: (device: TempDevice) => Promise<boolean>
}

export function TempDeviceAddDialog({ onClose, onConfirm }: TempDeviceAddDialogProps) {
  const [ip, setIp] = useState<string>()
  const [name, setName] = useState('')
  const isIpValid = ip !== undefined && inputPatterns.ipV4.test(ip)
  const isNameValid = name === '' || inputPatterns.deviceName.test(name)
  const isOpen = useIsOpen()
  async function confirm() {
    if (isIpValid && isNameValid && (await onConfirm({ ip, name })) && isOpen()) onClose()
  }
  return (
    <Modal open title="添加临时学生设备" width={420} closable={false}>
      <div className={styles.form}>
        <div>
          设备IP <span className={styles.required}>*</span>
        </div>
        <TextInput
          autoFocus
          allowClear
          allowError
          placeholder="请输入内容"
          errorText={ip === undefined || isIpValid ? '' : '无效IP'}
          onChange={({ target }) => setIp(target.value.trim())}
        />
        <div>设备命名</div>
        <TextInput
          allowClear
          allowError
          maxLength={nameMaxLength}
          placeholder="若无命名，默认“临时设备”"
          errorText={isNameValid ? '' : '名称只支持中文、数字、字母、中横线'}
          onChange={({ target }) => setName(target.value.trim())}
        />
      </div>
      <div className={styles.footer}>
        <LeaveButton onLeave={onClose}>取 消</LeaveButton>
        <Button type="primary" disabled={!isIpValid || !isNameValid} onClick={() => void confirm()}>
          确 定
        </Button>
      </div>
    </Modal>
  )
}
