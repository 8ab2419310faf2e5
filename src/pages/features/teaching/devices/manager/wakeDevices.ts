import { partition } from 'lodash-es'
import { getWakeUpDeviceErrorId, PowerStatus, TeachingNoticeType, type TeachingDevice } from '@pages/classroom'
import { powerCheckDelay } from '../deviceConstants'
import type { ClassRun } from './classRun'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

interface PowerReport {
  deviceUid: string
  powerStatus: boolean
}

/** Switches machines on over the network, and finds out later which of them have started. */
export function createWaking(
  { store, gateway, system, logger }: DeviceTools,
  run: ClassRun,
  emitter: DeviceEmitter,
  onStarted: () => void,
) {
  /** `deviceUid`s of machines that were woken and have not been seen since. */
  let queue: string[] = []
  let checkTimer: ReturnType<typeof setTimeout> | undefined

  function syncWakeUpDeviceQueue() {
    const online = new Set(
      store
        .get()
        .getOnlineDevices()
        .map(({ deviceUid }) => deviceUid),
    )
    queue = queue.filter((deviceUid) => !online.has(deviceUid))
  }

  function wake(devices: TeachingDevice[]) {
    queue = [...new Set([...queue, ...devices.map(({ deviceUid }) => deviceUid)])]
    const macs = devices.flatMap(({ netInfos }) => netInfos.map(({ mac }) => mac))
    logger.info('DeviceManager', '[wakeup]', macs)
    void system.wakeUp(macs)
    store.get().updateTeachingDevicePowerStatus(queue, PowerStatus.off)
    emitter.emit('devicesStartWakeUp', [])
    clearTimeout(checkTimer)
    checkTimer = setTimeout(() => void checkPower(), powerCheckDelay)
  }

  async function checkPower() {
    syncWakeUpDeviceQueue()
    if (queue.length === 0) return
    const checked = queue
    const isCurrent = run.follow()
    let reports: PowerReport[]
    try {
      reports = await checkPowerStatus(checked)
    } catch {
      return // They stay in the queue and are checked with the next ones.
    }
    if (!isCurrent()) return

    const [on, off] = partition(reports, 'powerStatus').map((part) => part.map(({ deviceUid }) => deviceUid))
    if (off.length > 0) {
      store.get().updateTeachingDevicePowerStatus(off, PowerStatus.error)
      const failed = store.get().teachingDevices.filter(({ deviceUid }) => off.includes(deviceUid))
      emitter.emit('devicesWakeUpError', failed)
    }
    if (on.length > 0) {
      store.get().updateTeachingDevicePowerStatus(on, PowerStatus.on)
      onStarted()
    }
    queue = queue.filter((deviceUid) => !checked.includes(deviceUid))
  }

  async function checkPowerStatus(deviceUids: string[]): Promise<PowerReport[]> {
    if (!store.get().isNoLoginMode()) {
      const path = '/quendal-gateway/device/common/v1/device/powerstatus/check'
      return gateway.post(path, { deviceUids }, { expects: 'list', isBackground: true })
    }
    const online = store.get().getOnlineDevices()
    const isOnline = (uid: string) => online.some(({ teachingDeviceUid }) => teachingDeviceUid === uid)
    return deviceUids.map((deviceUid) => ({ deviceUid, powerStatus: isOnline(deviceUid) }))
  }

  return {
    wake,
    syncWakeUpDeviceQueue,
    forgetWoken() {
      queue = []
      clearTimeout(checkTimer)
    },
  }
}

/** Says above the screen wall which machines have not started, until they are woken again. */
export function noticeWakeUpErrors({ store }: DeviceTools, emitter: DeviceEmitter): () => void {
  const stopListening = [
    emitter.listen('devicesWakeUpError', (devices) => {
      if (devices.length === 0) return
      store.get().pushTeachingNotice({
        id: getWakeUpDeviceErrorId(),
        type: TeachingNoticeType.wakeUpDeviceError,
        message: `检测到 ${devices.length} 设备开机异常`,
      })
    }),
    emitter.listen('devicesStartWakeUp', () => store.get().removeTeachingNotice(getWakeUpDeviceErrorId())),
  ]
  return () => stopListening.forEach((stop) => stop())
}
