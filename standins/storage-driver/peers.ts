/*
 * Answers calls about the local network from a list instead of a search. The constructor turns the
 * room's devices into nodes, add appends more, and a query joins them with the neighbours'
 * announcements and keeps those whose metadata has each value asked for, compared by ===; a key
 * asked for as undefined doesn't count. Discovery is a timer that ends in one push and doesn't
 * touch the list.
 */
import { randomUUID } from 'node:crypto'
import { noReply, type RpcMethods } from '../frame/rpcSocket'
import type { DeviceNet, Room, SchoolDevice } from '../school'
import type { Neighbours } from './neighbours'

type Push = (method: string, param: unknown) => void
type MetaData = Record<string, unknown>

const networkInterface = ({ ipAddress, mac, netMask, model }: DeviceNet) => ({
  localIp: ipAddress,
  macAddr: mac,
  netMask,
  etherName: model,
})

/** A node as peers see it: how to reach it, and what its program says about itself. */
const node = (peerId: string, netInfos: DeviceNet[], appMetaData: MetaData) => ({
  peerId,
  connInterfaceInfo: networkInterface(netInfos[0]),
  allInterfaceInfo: netInfos.map(networkInterface),
  appMetaData,
})

const studentNode = (groupUid: string, device: SchoolDevice) =>
  node(`peer-${device.deviceUid}`, device.netInfos, {
    rule: 0,
    appCode: 'dravo-ykr-student',
    groupUid,
    deviceUid: device.deviceUid,
    hostname: device.deviceName,
  })

export type PeerNode = ReturnType<typeof node>

const detectionMs = 1500

/** The other computers of the local network. They are found whatever range is searched. */
export class Peers {
  private nodes: PeerNode[]
  private detection?: NodeJS.Timeout

  constructor(
    private readonly room: Room,
    private readonly push: Push,
    private readonly neighbours?: Neighbours<PeerNode>,
  ) {
    // Devices that are off are sorted out just once, here.
    this.nodes = room.studentDevices.filter(({ isOff }) => !isOff).map((device) => studentNode(room.groupUid, device))
  }

  /** Adds computers, such as another teacher's who teaches in the room. */
  add(metaData: MetaData[]) {
    const first = 40 + this.nodes.length
    const added = metaData.map((data, index) =>
      node(
        randomUUID(),
        [
          {
            ...this.room.computer.netInfos[0],
            ipAddress: `10.0.0.${first + index}`,
            mac: `02:00:00:00:09:${first + index}`,
          },
        ],
        data,
      ),
    )
    this.nodes = [...this.nodes, ...added]
    // Carries no nodes; whoever hears it has to query again.
    this.push('acc.storageDriver.mgmtService.connPeersChange', {})
  }

  close() {
    this.stopDetection()
    // Without this, another driver in the same process would go on listing this one, because the
    // pid stays alive.
    this.neighbours?.leave()
  }

  private stopDetection() {
    clearTimeout(this.detection)
  }

  readonly methods: RpcMethods = {
    'acc.storageDriver.mgmtService.registerPeerMetaData': ({ metaData }) => {
      const { deviceUid, netInfos } = this.room.computer
      const localNodeInfo = node(`peer-${deviceUid}`, netInfos, metaData)
      // The own node goes to the neighbours only, not into nodes, so a driver doesn't find itself.
      this.neighbours?.announce(localNodeInfo)
      return { localNodeInfo }
    },
    'acc.storageDriver.mgmtService.getPeerNodesInfo': ({ metaData = {} }) => ({
      peerNodeInfos: [...this.nodes, ...(this.neighbours?.list() ?? [])].filter(({ appMetaData }) =>
        Object.entries(metaData).every(([key, value]) => value === undefined || appMetaData[key] === value),
      ),
    }),
    'acc.storageDriver.mgmtService.startDiscovery': () => {
      // A second start within the 1500 ms begins the wait anew, so one notice comes, not two.
      this.stopDetection()
      this.detection = setTimeout(() => this.push('acc.storageDriver.mgmtService.noticeIpDetectEnd', {}), detectionMs)
      return {}
    },
    'acc.storageDriver.mgmtService.stopDiscovery': () => {
      this.stopDetection()
      return {}
    },
    'acc.storageDriver.mgmtService.removePeerMetaData': () => {
      this.neighbours?.leave()
      return {}
    },
    'acc.storageDriver.mgmtService.forwardNodeWsReq': () => noReply,
  }
}
