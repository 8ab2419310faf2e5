import { AppName } from '@shared/window-keys'
import { uuid } from '@shared/registry'
import { withinTime } from '@shared/withinTime'
import type { AccNodeCommands } from '@shared/channels/transfers'

/** A storage driver that is busy must not keep the teacher out of the class. */
const answerWithinMs = 3000

/** Whether another teacher's computer on this network teaches the class, or in the room. */
export async function checkLanTeachingPeers(
  accNode: Pick<AccNodeCommands, 'listNode'>,
  { classUid, groupUid }: { classUid?: string; groupUid: string },
): Promise<{ existClass: boolean; existGroup: boolean }> {
  try {
    const search = accNode.listNode({ taskId: uuid(), metaData: { appCode: AppName.dare } })
    const { peerNodeInfos = [] } = await withinTime(search, answerWithinMs)
    const classes = peerNodeInfos.flatMap(({ appMetaData }) => (appMetaData?.teaching ? [appMetaData.inClassInfo] : []))
    return {
      existClass: classUid !== undefined && classes.some((taught) => taught?.classUid === classUid),
      existGroup: classes.some((taught) => taught?.groupUid === groupUid),
    }
  } catch {
    // Without the local network the cloud's own check remains.
    return { existClass: false, existGroup: false }
  }
}
