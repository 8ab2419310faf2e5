import type { Served } from '@shared/channels/channelContract'
import { accNodeChannel, type AccNodeCommands, type NodeMetaData } from '@shared/channels/transfers'
import { serveChannel } from '../channels'
import { type AccServer, injectAccServer } from './storage-driver/AccServer'

type PeerMessage = { reqMethod: string; reqParam: any }

const mgmtService = 'acc.storageDriver.mgmtService'
const forwarded = `${mgmtService}.forwardNodeWsReq`

/** This machine among the others of the local network. */
@injectAccServer
export class AccNodeService implements Served<AccNodeCommands> {
  constructor(private readonly server: Pick<AccServer, 'wsClient'>) {
    serveChannel(accNodeChannel, this)
  }

  regist(metaData: NodeMetaData) {
    return this.server.wsClient.call(`${mgmtService}.registerPeerMetaData`, { metaData })
  }

  listNode(query: unknown) {
    return this.server.wsClient.call(`${mgmtService}.getPeerNodesInfo`, query)
  }

  sendMessage(reqMethod: string, reqParam: unknown, deskPeerIds: string[]) {
    this.server.wsClient.send(forwarded, { deskPeerIds, reqMethod, reqParam })
  }

  onMessage(handler: (message: PeerMessage) => void) {
    return this.server.wsClient.on('Message', (message) => {
      if (message?.method !== forwarded) return
      const { reqMethod, reqParam } = message.param
      handler({ reqMethod, reqParam })
    })
  }
}
