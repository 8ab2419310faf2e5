import type { DeviceManager, TeachingDevice } from '@pages/classroom'
import type { GlobalStoreState } from '@pages/stores/global'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { Logger } from '@shared/logger'

export interface LoaderTools {
  store: { get(): Pick<GlobalStoreState, 'teachingDevices' | 'isLoginMode'> }
  manager: Pick<DeviceManager, 'fetchNewDevices' | 'startReconnectDevicesTask' | 'syncPoxlanDevices'>
  /** The storage driver, which looks for devices on the local network. */
  accWs: Pick<LinkCommands, 'call' | 'waitConnect'>
  devicesOfRoom(): Promise<TeachingDevice[]>
  logger: Pick<Logger, 'error'>
}

export interface LoadingState {
  firstLoading: boolean
  /** The teacher is signed in, and the room has no devices. */
  firstError: boolean
}

/** A skeleton that is gone at once looks like a fault. */
const skeletonMs = 1300

/** Loads the devices of the class's room. */
export function createDevicesLoader({ store, manager, accWs, devicesOfRoom, logger }: LoaderTools) {
  async function discover() {
    try {
      const devices = await devicesOfRoom()
      await accWs.waitConnect()
      const interestNodeInfos = devices.map(({ teachingDeviceUid, netInfos }) => ({
        nodeId: teachingDeviceUid,
        nodeIps: netInfos.map(({ ipAddress }) => ipAddress),
      }))
      // What is found is read from the driver later.
      accWs.call('acc.storageDriver.mgmtService.startDiscovery', { interestNodeInfos }).catch(() => {})
    } catch (error) {
      logger.error('startDiscovery', error)
    }
  }

  async function fetch() {
    const hasDevices = store.get().teachingDevices.length > 0
    // Devices that are known needn't wait for the cloud.
    if (hasDevices) manager.startReconnectDevicesTask(true)
    try {
      await manager.fetchNewDevices()
    } catch {
      if (!hasDevices) return // The page says so.
    }
    manager.startReconnectDevicesTask(true)
    accWs
      .waitConnect()
      .then(manager.syncPoxlanDevices)
      .catch(() => {}) // Devices that aren't seen now are seen with the next change.
  }

  return {
    discover,
    async load(setState: (state: LoadingState) => void) {
      const hasDevices = store.get().teachingDevices.length > 0
      setState({ firstLoading: !hasDevices, firstError: false })
      void discover()
      const skeleton = hasDevices ? undefined : new Promise((resolve) => setTimeout(resolve, skeletonMs))
      await fetch()
      if (!skeleton) return
      await skeleton
      const { isLoginMode, teachingDevices } = store.get()
      setState({ firstLoading: false, firstError: isLoginMode() && teachingDevices.length === 0 })
    },
  }
}
