import { Button, Input } from 'antd'
import { useEffect, useState } from 'react'
import { serviceAccessor } from '../../../../kernel/di/serviceAccessor'
import { uuid } from '../../../../kernel/utils/uuid'
import { BaseModal } from '../../../../ui/BaseModal'
import { PageDialog } from '../../../../ui/tool-window/PageDialog'

interface UploadDialogProps {
  /** Proposed for the poem. */
  name: string
  /** Whether the page is one of the teacher's own poems already. */
  isOwn: boolean
  onUpload(name: string, isOverriding: boolean): unknown
}

const dialog = new PageDialog('orvu__poetry-upload-dialog')

export function openUploadDialog(props: UploadDialogProps) {
  dialog.show(<UploadDialog key={uuid()} {...props} />)
}

function UploadDialog({ name: proposed, isOwn, onUpload }: UploadDialogProps) {
  const [name, setName] = useState(proposed)
  useEffect(() => {
    const { stageService } = serviceAccessor
    stageService.disableShortcuts()
    return () => stageService.enableShortcuts()
  }, [])

  const uploadButton = (label: string, isOverriding: boolean, isMain: boolean) => (
    <Button
      type={isMain ? 'primary' : 'default'}
      disabled={!name.trim()}
      onClick={() => {
        void onUpload(name.trim(), isOverriding)
        dialog.close()
      }}
    >
      {label}
    </Button>
  )
  return (
    <BaseModal
      title="上传至我的古诗词"
      width={400}
      onCancel={dialog.close}
      footer={
        isOwn ? (
          <>
            {uploadButton('覆盖古诗词', true, false)}
            {uploadButton('保存为新的古诗词', false, true)}
          </>
        ) : (
          <>
            <Button onClick={dialog.close}>取消</Button>
            {uploadButton('确定', false, true)}
          </>
        )
      }
    >
      <div style={{ padding: 24 }}>
        <Input
          autoFocus
          maxLength={18}
          placeholder="请输入古诗词名称"
          value={name}
          onChange={({ target }) => setName(target.value)}
        />
      </div>
    </BaseModal>
  )
}
