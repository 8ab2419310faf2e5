import { randomUUID } from 'node:crypto'
import { noReply, type RpcMethods } from '../frame/rpcSocket'
import { type DeviceNet, room, type SchoolDevice, studentDevices, thisComputer } from '../school'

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

const studentNode = (device: SchoolDevice) =>
  node(`peer-${device.deviceUid}`, device.netInfos, {
    rule: 0,
    appCode: 'dravo-ykr-student',
    groupUid: room.groupUid,
    deviceUid: device.deviceUid,
    hostname: device.deviceName,
  })

const detectionMs = 1500

/** The other computers of the local network. They are found whatever range is searched. */
export class Peers {
  private nodes = studentDevices.map(studentNode)
  private detection?: NodeJS.Timeout

  constructor(private readonly push: Push) {}

  /** Adds computers, such as another teacher's who teaches in the room. */
  add(metaData: MetaData[]) {
    const first = 40 + this.nodes.length
    const added = metaData.map((data, index) =>
      node(
        randomUUID(),
        [{ ...thisComputer.netInfos[0], ipAddress: `10.0.0.${first + index}`, mac: `02:00:00:00:01:${first + index}` }],
        data,
      ),
    )
    this.nodes = [...this.nodes, ...added]
    this.push('acc.storageDriver.mgmtService.connPeersChange', {})
  }

  stop() {
    clearTimeout(this.detection)
  }

  readonly methods: RpcMethods = {
    'acc.storageDriver.mgmtService.registerPeerMetaData': ({ metaData }) => ({
      localNodeInfo: node('peer-self', thisComputer.netInfos, metaData),
    }),
    'acc.storageDriver.mgmtService.getPeerNodesInfo': ({ metaData = {} }) => ({
      peerNodeInfos: this.nodes.filter(({ appMetaData }) =>
        Object.entries(metaData).every(([key, value]) => value === undefined || appMetaData[key] === value),
      ),
    }),
    'acc.storageDriver.mgmtService.startDiscovery': () => {
      this.stop()
      this.detection = setTimeout(() => this.push('acc.storageDriver.mgmtService.noticeIpDetectEnd', {}), detectionMs)
      return {}
    },
    'acc.storageDriver.mgmtService.stopDiscovery': () => {
      this.stop()
      return {}
    },
    'acc.storageDriver.mgmtService.removePeerMetaData': () => ({}),
    'acc.storageDriver.mgmtService.forwardNodeWsReq': () => noReply,
  }
}
