import { throttle } from 'lodash-es'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

const shortestGapMs = 3000
const settleMs = 2000

/** Devices that come online learn the teacher's settings for them, once the screens of the wall have been started. */
export function onlineConfigPush({ store, sendStudentConfig }: DeviceTools, emitter: DeviceEmitter): () => void {
  const untold = new Set<string>()
  let timer: ReturnType<typeof setTimeout> | undefined

  function push() {
    const online = store.get().getOnlineDevices()
    if (online.some(({ retryStartMonitorCount }) => !retryStartMonitorCount)) return
    const devices = online.filter(({ teachingDeviceUid }) => untold.has(teachingDeviceUid))
    if (devices.length === 0) return
    sendStudentConfig(devices)
    untold.clear()
  }
  const pushSoon = throttle(() => {
    clearTimeout(timer)
    timer = setTimeout(push, settleMs)
  }, shortestGapMs)

  const stopListening = [
    emitter.listen('devicesOnline', (devices) => {
      for (const { teachingDeviceUid } of devices) untold.add(teachingDeviceUid)
    }),
    emitter.listen('devicesOffline', (devices) => {
      for (const { teachingDeviceUid } of devices) untold.delete(teachingDeviceUid)
      pushSoon()
    }),
    emitter.listen('devicesStartMonitor', pushSoon),
  ]
  return () => {
    stopListening.forEach((stop) => stop())
    pushSoon.cancel()
    clearTimeout(timer)
  }
}
