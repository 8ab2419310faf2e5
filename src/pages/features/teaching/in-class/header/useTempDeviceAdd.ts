import { useState } from 'react'
import { WsClient } from '@pages/channels'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { createTempDeviceAdding, type TempDevice } from './createTempDeviceAdding'

const add = createTempDeviceAdding({ store: GlobalStore, ws: WsClient, gateway: GatewayClient, showMessage })

/** The dialog for a temporary device. It stays open until one was added, or the teacher gives up. */
export function useTempDeviceAdd(onSuccess: () => void) {
  const [addVisible, setVisible] = useState(false)
  return {
    addVisible,
    showAddModal: () => setVisible(true),
    closeAddModal: () => setVisible(false),
    async addDevice(device: TempDevice) {
      const isAdded = await add(device)
      if (isAdded) onSuccess()
      return isAdded
    },
  }
}
