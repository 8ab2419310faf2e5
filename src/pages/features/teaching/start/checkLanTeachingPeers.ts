import { AppName } from '@shared/window-keys'
import { uuid } from '@shared/registry'
import type { AccNodeCommands } from '@shared/channels/transfers'

/** Whether another teacher's computer on this network teaches the class, or in the room. */
export async function checkLanTeachingPeers(
  accNode: Pick<AccNodeCommands, 'listNode'>,
  classUid: string,
  groupUid: string,
): Promise<{ existClass: boolean; existGroup: boolean }> {
  try {
    const { peerNodeInfos = [] } = await accNode.listNode({ taskId: uuid(), metaData: { appCode: AppName.dare } })
    const classes = peerNodeInfos.flatMap(({ appMetaData }) => (appMetaData?.teaching ? [appMetaData.inClassInfo] : []))
    return {
      existClass: classes.some((taught) => taught?.classUid === classUid),
      existGroup: classes.some((taught) => taught?.groupUid === groupUid),
    }
  } catch {
    // Without the local network the cloud's own check remains.
    return { existClass: false, existGroup: false }
  }
}
