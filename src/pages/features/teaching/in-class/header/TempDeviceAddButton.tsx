import { useState } from 'react'
import { WsClient } from '@pages/channels'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { Button, showMessage } from '@pages/ui-kit'
import { createTempDeviceAdding, type TempDevice } from './createTempDeviceAdding'
import { TempDeviceAddDialog } from './TempDeviceAddDialog'

const addDevice = createTempDeviceAdding({ store: GlobalStore, ws: WsClient, gateway: GatewayClient, showMessage })

interface TempDeviceAddButtonProps {
  /** The dialog has opened. */
  onClick: () => void
  /** A device was added. */
  onSuccess: () => void
}

export function TempDeviceAddButton({ onClick, onSuccess }: TempDeviceAddButtonProps) {
  const [isOpen, setOpen] = useState(false)
  async function add(device: TempDevice) {
    if (!(await addDevice(device))) return
    setOpen(false)
    onSuccess()
  }
  return (
    <>
      <Button
        type="link"
        onClick={() => {
          setOpen(true)
          onClick()
        }}
      >
        添加临时设备
      </Button>
      {isOpen && <TempDeviceAddDialog onClose={() => setOpen(false)} onConfirm={(device) => void add(device)} />}
    </>
  )
}
