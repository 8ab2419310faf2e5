import { GlobalStore } from '@pages/stores/global'
import { Button, ToolIcon } from '@pages/ui-kit'
import { TransferRecordModal } from './TransferRecordModal'

/** Opens the transfer records from the title bar. Other places open them through the global store. */
export function FileTransferRecord() {
  const { isOpen, toggle } = GlobalStore((state) => ({
    isOpen: state.showFileTransferModal,
    toggle: state.toggleFileTransferModal,
  }))
  return (
    <>
      <Button type="text" title="文件传输" onClick={() => toggle(true)}>
        <ToolIcon name="arrows-down-up" fontSize={20} />
      </Button>
      {isOpen && <TransferRecordModal onClose={() => toggle(false)} />}
    </>
  )
}
