import { useState } from 'react'
import { DeviceStatus, type TeachingDevice } from '@pages/classroom'
import { IconButton } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { FileDistributionModal } from './FileDistributionModal'

const isOnline = ({ deviceStatus }: TeachingDevice) => deviceStatus === DeviceStatus.connected

/** The tool that hands files out in class: to the selected devices, or to all when none is selected. */
export function FileDistributionButton({ getSelectedDevices }: { getSelectedDevices: () => TeachingDevice[] }) {
  const [isOpen, setOpen] = useState(false)

  function open() {
    const selected = getSelectedDevices()
    const canReceive = selected.length ? selected.every(isOnline) : GlobalStore.get().getOnlineDevices().length > 0
    if (canReceive) setOpen(true)
    else showMessage({ msg: '设备都不在线，无法下发资料', type: 'warning' })
  }

  return (
    <>
      <IconButton iconName="paper-plane-tilt" onClick={open}>
        下发资料
      </IconButton>
      {isOpen && <FileDistributionModal getSelectedDevices={getSelectedDevices} onClose={() => setOpen(false)} />}
    </>
  )
}
