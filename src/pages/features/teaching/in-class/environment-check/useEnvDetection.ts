import { useEffect, useState } from 'react'
import { MervikClient, WsClient } from '@pages/channels'
import { TeachingActivityType } from '@pages/classroom'
import { useActivityStates } from '@pages/features/shared'
import { type RunningActivity, runningClass } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { createEnvDetectNotices } from './createEnvDetectNotices'
import { toStudentDelayRows, toTeacherDelayRows, type VideoStatistic } from './delayRows'
import { findDeviceProblems, findNetworkProblems, longOfflineDevices } from './deviceProblems'
import { envDetectStore } from './envDetectStore'
import { createStatisticsPairing, getVideoQualitySide, type QualityResult, VideoQualitySide } from './videoQuality'

const createNotices = () =>
  createEnvDetectNotices(GlobalStore, () => envDetectStore.get().detectResult.delayDevices.length)
type Notices = ReturnType<typeof createNotices>

const qualityEvents: Partial<Record<TeachingActivityType, string>> = {
  [TeachingActivityType.student_broadcast]: 's_broadcast_quality',
  [TeachingActivityType.teacher_broadcast]: 't_broadcast_quality',
}

/** Keeps looking for what is wrong in the room, for the notices and the dialog of the environment check. */
export function useEnvDetection() {
  const [notices] = useState(createNotices)
  const { devices, serviceVersion } = GlobalStore((state) => ({
    devices: state.teachingDevices,
    serviceVersion: state.device.serviceVersion,
  }))
  useActivityStates()

  // With every drawing: a dialog that has just opened waits for the next result.
  useEffect(() => {
    notices.updateOfflineNotice(longOfflineDevices(devices))
    const { updateResult } = envDetectStore.get()
    updateResult({
      deviceQuestions: findDeviceProblems(devices, serviceVersion),
      networkQuestions: findNetworkProblems(devices),
    })
    if (getVideoQualitySide(GlobalStore.get()) !== VideoQualitySide.none) return
    notices.updateDelayNotice([])
    updateResult({ delayDevices: [] })
    envDetectStore.set({ hasGotNextResult: true })
  })
  useEffect(() => measureDelays(notices), [notices])
}

function measureDelays(notices: Notices): () => void {
  let lastStatistics: VideoStatistic[] = []

  function takeResult({ side, student, teacher }: QualityResult) {
    if (side !== getVideoQualitySide(GlobalStore.get())) return
    const { teachingDevices, teacherDevice } = GlobalStore.get()
    const rows = [...toTeacherDelayRows(teacher, teacherDevice), ...toStudentDelayRows(student, teachingDevices)]
    notices.updateDelayNotice(rows)
    envDetectStore.get().updateResult({ delayDevices: rows })
    envDetectStore.set({ hasGotNextResult: true })
  }
  const pairing = createStatisticsPairing(takeResult)

  function reportQuality(activity: RunningActivity) {
    const event = qualityEvents[activity.getType()]
    if (!event) return
    void MervikClient.push(event, { qualityData: lastStatistics })
    lastStatistics = []
  }

  const stopListening = WsClient.on('Message', (message) => {
    const statistics: VideoStatistic[] = message?.param?.statistic ?? []
    if (message?.method === 'base.video.stats') pairing.takeTeacher(statistics)
    if (message?.method !== 'base.video.statsTable') return
    lastStatistics = statistics
    pairing.takeStudent(statistics)
  })
  const { activityEvents } = runningClass
  activityEvents.on('end', reportQuality)
  return () => {
    stopListening()
    activityEvents.off('end', reportQuality)
  }
}
