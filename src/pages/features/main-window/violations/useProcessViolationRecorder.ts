import { useEffect } from 'react'
import { WsClient } from '@pages/channels'
import { isTemporaryDevice } from '@pages/features/teaching/devices'
import { DeviceControlStore } from '@pages/stores/device-control'
import { GlobalStore } from '@pages/stores/global'
import { parseViolation } from '@shared/studentApplications'
import { recordViolation } from './recordViolation'

/** Keeps what students of the running class run against the rules, for the teacher to look at. */
export const useProcessViolationRecorder = () =>
  useEffect(
    () =>
      WsClient.on('Message', (message) => {
        if (message?.method === 'teacher.devctrl.notifyProcessInfo') keepReport(message.param)
      }),
    [],
  )

function keepReport(param: unknown) {
  const report = parseViolation(param)
  const { inClassInfo, teachingDevices } = GlobalStore.get()
  const device = teachingDevices.find(({ teachingDeviceUid }) => teachingDeviceUid === report?.teachingDeviceUid)
  if (!inClassInfo || !device || !report) return
  const { teachingUid } = inClassInfo
  DeviceControlStore.set(({ violations }) => {
    const records = violations.teachingUid === teachingUid ? violations.records : []
    return { violations: { teachingUid, records: recordViolation(records, report, device, isTemporaryDevice(device)) } }
  })
}
