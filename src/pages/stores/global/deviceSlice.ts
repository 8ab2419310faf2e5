import { type DeviceBindInfo, DeviceBindState } from '@pages/classroom'
import type { Slice } from './globalStoreTools'
import type { DeviceActions, DeviceState } from './types'

export const deviceSlice: Slice<DeviceState & DeviceActions> = (
  store,
  { gateway, ws, accWs, iot, mervik, logger, setErrorReportUser },
) => {
  const setDevice = (change: Partial<DeviceState['device']>) =>
    store.set((draft) => {
      Object.assign(draft.device, change)
    })

  let refreshing: Promise<void> | undefined
  async function refreshToken() {
    store.set({ deviceTokenRefreshLoading: true })
    try {
      const answer = await iot.push('thing.service.createDeviceToken', { appCode: 'DravoQuendalApp' })
      if (answer?.success && answer.token) store.set({ deviceToken: answer.token })
    } catch (error) {
      logger.error('[refreshDeviceToken]', error)
    }
    store.set({ deviceTokenRefreshLoading: false })
  }

  /** A signed-in teacher may lack the right to ask, so the open variant comes second. */
  async function readBinding(deviceId: string, isBackground: boolean): Promise<DeviceBindInfo> {
    const path = `/quendal-gateway/device/common/v1/device/${deviceId}/bind/info`
    if (store.get().isLoginMode()) {
      try {
        return await gateway.get(path, null, { isBackground: true, expects: 'record' })
      } catch {
        // Asked again without the teacher.
      }
    }
    return gateway.get(`${path}/cdt`, null, { isBackground, expects: 'record' })
  }

  return {
    device: {
      deviceId: '',
      version: '',
      serviceVersion: '',
      iotConnected: false,
      wsConnected: false,
      accConnected: false,
      ip: '',
    },
    deviceBindModalVisible: false,

    toggleDeviceBindModalVisible: (deviceBindModalVisible) => store.set({ deviceBindModalVisible }),
    deviceIsBind: () => store.get().deviceBindInfo?.bindStatus === DeviceBindState.bind,

    updateDeviceInfo({ app, iot: link, device: system }) {
      const last = store.get().device
      const deviceId = link?.deviceId || last.deviceId
      const serviceVersion = app?.version ?? ''
      setDevice({
        deviceId,
        serviceVersion,
        iotConnected: Boolean(link?.state),
        ip: app?.ip ?? '',
        system: system ?? last.system ?? {},
      })
      setErrorReportUser({ id: deviceId, cpp_version: serviceVersion })
      mervik.setCommonProps({ device_id: deviceId, cpp_version: serviceVersion })
    },

    async fetchBindingUnitInfo(isBackground = false) {
      const { deviceId } = store.get().device
      if (!deviceId) return
      try {
        const deviceBindInfo = await readBinding(deviceId, isBackground)
        const { unitId, unitName, groupUid } = deviceBindInfo
        const { userManageUnitList = [], userInfo } = store.get()
        store.set({ deviceBindInfo, userIsManager: userManageUnitList.some((unit) => unit.unitId === unitId) })
        mervik.setCommonProps({
          school_name: unitName,
          unit_id: unitId,
          group_id: groupUid,
          user_id: userInfo?.userId,
        })
        // The service asks again by itself when it doesn't know the school.
        ws.call('device.setSchoolInfo', { schoolCode: '', schoolName: unitName }).catch(() => {})
        return deviceBindInfo
      } catch {
        return // What is known stays.
      }
    },

    initBaseInfo() {
      const { updateDeviceInfo, fetchBindingUnitInfo } = store.get()
      // Without an answer nothing is known yet; the service reports by itself once it is there.
      const askDevice = () => void iot.getDeviceInfo().then(updateDeviceInfo, () => {})
      const isConnected = (link: typeof accWs) => link.connected().catch(() => false)

      setDevice({ iotConnected: false })
      askDevice()
      iot.onDeviceInfoUpdate(updateDeviceInfo)
      ws.on('Open', () => {
        setDevice({ wsConnected: true })
        askDevice()
      })
      ws.on('Close', () => setDevice({ wsConnected: false, iotConnected: false }))
      void isConnected(ws).then((wsConnected) => setDevice({ wsConnected }))
      iot.onPull('thing.service.noticeGetDeviceBindInfo', () => void fetchBindingUnitInfo(true))
      accWs.on('Open', () => setDevice({ accConnected: true }))
      accWs.on('Close', () => setDevice({ accConnected: false }))
      void isConnected(accWs).then((accConnected) => setDevice({ accConnected }))
    },

    refreshDeviceToken(force = false) {
      if (!force && refreshing) return refreshing
      const started = refreshToken().finally(() => {
        if (refreshing === started) refreshing = undefined
      })
      refreshing = started
      return started
    },
  }
}
