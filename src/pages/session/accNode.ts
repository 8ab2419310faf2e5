import type { NodeMetaData } from '@shared/channels/transfers'
import { AppName } from '@shared/window-keys'
import { onHostPage } from './onHostPage'
import type { SessionTools } from './sessionTools'

/** Announces this computer on the local network, so that others see whether its room is being taught. */
export function createAccNode(tools: SessionTools) {
  const { store, accWs, accNode, logger } = tools

  function describe(): NodeMetaData {
    const { inClassInfo, isTeaching } = store.get()
    return {
      rule: 1,
      teaching: isTeaching(),
      appCode: AppName.dare,
      inClassInfo: {
        teachingUid: inClassInfo?.teachingUid,
        classUid: inClassInfo?.classInfo?.classUid,
        groupUid: inClassInfo?.groupInfo?.groupUid,
        groupName: inClassInfo?.groupInfo?.groupName,
      },
    }
  }

  async function register(extra?: object) {
    try {
      await accWs.waitConnect()
      const reply = await accNode.regist({ ...extra, ...describe() })
      store.set({ deviceLocalNodeInfo: reply.localNodeInfo })
      logger.info('[accNode]', 'regist success', reply)
    } catch {
      // The next change of the class or of the link registers again.
    }
  }

  return {
    /** Returns at once; the storage driver may still be starting. `extra` is announced too. */
    regist: onHostPage(tools, 'session-register-node', (extra?: object) => void register(extra)),
  }
}

export type AccNode = ReturnType<typeof createAccNode>
