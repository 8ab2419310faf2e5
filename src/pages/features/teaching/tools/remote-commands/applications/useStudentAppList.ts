import { useEffect, useState } from 'react'
import { LoggerClient, WsClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { parseApplications } from '@shared/studentApplications'
import { teachingRemoteCommandStore } from '../remoteCommandStore'

/** The applications of the first device online; until it has answered, and when it doesn't, those known before. */
export function useStudentAppList() {
  const [isLoading, setLoading] = useState(true)
  const apps = teachingRemoteCommandStore(({ remoteAppList }) => remoteAppList)
  useEffect(() => {
    void fetchApps().then(() => setLoading(false))
  }, [])
  return { apps, isLoading: isLoading && apps.length === 0 }
}

async function fetchApps() {
  const [device] = GlobalStore.get().getOnlineDevices()
  if (!device) return
  try {
    const student = { teachingDeviceUid: device.teachingDeviceUid }
    const { apps } = await WsClient.call('teacher.managent.getStudentAPPList', { student })
    // The desktop itself can't be started.
    const remoteAppList = parseApplications(apps).filter(({ name }) => name !== 'desktop')
    teachingRemoteCommandStore.set({ remoteAppList })
  } catch (error) {
    LoggerClient.error('[remote commands]', 'getStudentAPPList', error)
  }
}
