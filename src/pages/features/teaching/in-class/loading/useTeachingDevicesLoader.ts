import { useEffect, useState } from 'react'
import { AccWsClient, LoggerClient } from '@pages/channels'
import { DeviceManager, getLocalDevicesOfRoom } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { DeviceSelectionStore } from '../screen-wall/deviceSelectionStore'
import { createDevicesLoader, type LoadingState } from './createDevicesLoader'

const loader = createDevicesLoader({
  store: GlobalStore,
  manager: DeviceManager,
  accWs: AccWsClient,
  devicesOfRoom: getLocalDevicesOfRoom,
  logger: LoggerClient,
})

/** The devices of the running class, loaded when the page opens. */
export function useTeachingDevicesLoader() {
  const devices = GlobalStore((state) => state.teachingDevices)
  const [state, setState] = useState<LoadingState>(() => ({
    firstLoading: GlobalStore.get().teachingDevices.length === 0,
    firstError: false,
  }))

  useEffect(() => {
    const { clearSelectDeviceItemUids } = DeviceSelectionStore.get()
    clearSelectDeviceItemUids()
    void loader.load(setState)
    const stop = AccWsClient.on('Open', () => {
      if (GlobalStore.get().isTeaching()) void loader.discover()
    })
    return () => {
      stop()
      clearSelectDeviceItemUids()
    }
  }, [])

  return { ...state, devices, retryFetch: () => void loader.load(setState) }
}
