import type { SessionTools } from './sessionTools'

export interface TeachingStatusResult {
  /** A class runs, and not on this computer. */
  teachingStatus: boolean
  teachingUid: string
  teachingClientId: string
}

const teaching = '/quendal-gateway/room/teaching/v1'

/** Asks the cloud who teaches where. */
export function createTeachingStatus({ store, gateway }: Pick<SessionTools, 'store' | 'gateway'>) {
  const ask = (path: string) =>
    gateway.get<TeachingStatusResult>(
      `${teaching}/${path}/teaching/status`,
      { clientId: store.get().device.deviceId },
      { expects: 'record' },
    )
  const inBackground = { isBackground: true }
  return {
    fetchClassTeachingStatus: (classUid: string) => ask(`class/${classUid}`),
    fetchGroupTeachingStatus: (groupUid: string) => ask(`deviceGroup/${groupUid}`),
    fetchUserTeachingStatus: () => ask('user'),

    fetchTeachingStatus: (teachingUid: string) =>
      gateway.get<{ teachingStatus: boolean }>(`${teaching}/teaching/${teachingUid}/status`, null, inBackground),
    keepTeaching: (teachingUid: string) => gateway.put(`${teaching}/teaching/${teachingUid}`, null, inBackground),
    deleteTeaching: (teachingUid: string) => gateway.delete(`${teaching}/teaching/${teachingUid}`, null, inBackground),
  }
}

export type TeachingStatus = ReturnType<typeof createTeachingStatus>
