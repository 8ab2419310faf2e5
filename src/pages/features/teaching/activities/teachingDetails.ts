import type { TeachingActivityMember } from '@pages/classroom'
import type { GatewayClient } from '@pages/gateway'
import type { GlobalStoreState } from '@pages/stores/global'

/** Kinds of activities that the cloud keeps a record of. Both broadcasts count as one. */
export enum TeachingDetailType {
  black_screen = 2,
  broadcast = 3,
  homework = 4,
  lesson_activity = 5,
}

export interface TeachingDetail {
  /** Milliseconds since the epoch, as the cloud saw it. */
  launchTime: number
  /** Empty when there is no record. */
  teachingDetailUid: string
}

/** The activity waits for it. */
const limitMs = 5000

interface DetailTools {
  store: { get(): GlobalStoreState }
  gateway: Pick<GatewayClient, 'post'>
}

/** Keeps a record in the cloud of what the class does. Without one the activity goes on all the same. */
export const createTeachingDetails =
  ({ store, gateway }: DetailTools) =>
  async (
    detailType: TeachingDetailType,
    members: TeachingActivityMember[],
    teachingDeviceUid: string | undefined,
  ): Promise<TeachingDetail> => {
    const none = () => ({ launchTime: Date.now(), teachingDetailUid: '' })
    const { isNoLoginMode, inClassInfo } = store.get()
    if (isNoLoginMode()) return none()
    const uids = (presenting: boolean) =>
      members.filter(({ isUp }) => isUp === presenting).map((member) => member.teachingDeviceUid)
    try {
      return await gateway.post<TeachingDetail>(
        '/quendal-gateway/room/teaching/v1/teaching/detail',
        {
          detailType,
          teachingUid: inClassInfo?.teachingUid,
          teachingDeviceUid,
          content: JSON.stringify({ objectDeviceId: uids(false), mainDeviceId: uids(true) }),
        },
        { expects: 'record', isBackground: true, limitMs },
      )
    } catch {
      return none()
    }
  }
