import { useState } from 'react'
import { DialogButtons, useMyFileActions } from '@pages/features/cloud-files'
import { useIsOpen } from '@pages/features/shared'
import { cloudFilesStore } from '@pages/files'
import { Modal } from '@pages/ui-kit'
import { MoveTargetTree } from './MoveTargetTree'

const close = () => cloudFilesStore.set({ moveModalVisible: false })

/** Moves the selected files into a folder that the teacher picks. */
export function MoveToModal() {
  const { moveFile } = useMyFileActions()
  const [items] = useState(() => cloudFilesStore.get().selectedResources)
  const [target, setTarget] = useState<string>()
  const isOpen = useIsOpen()
  async function move() {
    await moveFile(items, target!)
    if (isOpen()) close()
  }
  return (
    <Modal open title="移动到" width={548} closable={false}>
      <DialogButtons okText="移动到此" disabled={!target} onOk={move} onCancel={close}>
        <MoveTargetTree disabledSelected={items} onChange={setTarget} />
      </DialogButtons>
    </Modal>
  )
}
