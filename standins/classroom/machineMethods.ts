/*
 * Answers the classroom service's questions about the computer it runs on, out of that device's
 * record. Both exported functions take the record and return a table from method name to handler.
 * The IoT table also takes `push`, because starting the link gets an empty reply and the state
 * follows as a message of its own. That message and the device info request share one report,
 * built anew each time.
 */
import { noReply, type RpcMethods } from '../frame/rpcSocket'
import type { SchoolDevice } from '../school'
import { serviceVersion } from './studentDevices'

type Push = (method: string, param: unknown) => void

/**
 * Reads the first network card, so a device with an empty `netInfos` makes this throw.
 */
const systemInfoOf = ({ netInfos, clientId }: SchoolDevice) => ({
  mac: netInfos[0].mac,
  operatingSystemName: 'Linux',
  deviceId: clientId,
})

const deviceReport = (computer: SchoolDevice) => ({
  app: { version: serviceVersion, ip: computer.netInfos[0].ipAddress },
  iot: { deviceId: computer.clientId, state: true, version: serviceVersion, osType: 'linux' },
  device: systemInfoOf(computer),
})

/** Taken and recorded. This machine isn't rebooted, shut down or renamed. */
const recordedOnly = [
  'device.setSchoolInfo',
  'device.reboot',
  'device.shutdown',
  'method.device.reboot',
  'method.device.shutdown',
  'method.device.setComputerName',
  'common.setUserInfo',
  'common.setSchoolInfo',
]

/** The cloud's IoT link as the classroom service holds it. */
export function iotMethods(computer: SchoolDevice, push: Push): RpcMethods {
  // Lives as long as the returned table, so its tokens run `device-token-1`, `device-token-2` and
  // never repeat.
  let deviceTokens = 0
  return {
    'app.startIoT': () => {
      // Deferred, so that the handler has returned its reply before the state is pushed.
      setImmediate(() => push('iot.state', deviceReport(computer)))
      return {}
    },
    'device.info': () => deviceReport(computer),
    'iot.forward.call': ({ method }) => {
      const isToken = method === 'thing.service.createDeviceToken'
      const data = isToken ? { success: true, token: `device-token-${++deviceTokens}` } : null
      return { code: '000000', data, message: 'success' }
    },
    'iot.forward.downResponse': () => noReply,
  }
}

/** This computer's own hardware and system. */
export const machineMethods = (computer: SchoolDevice): RpcMethods => ({
  ...Object.fromEntries(recordedOnly.map((method) => [method, () => ({})])),
  'sysinfo.systemInfo': () => systemInfoOf(computer),
  'sysinfo.performanceInfo': () => ({ cpuUsage: 12, memoryUsage: 41, diskUsage: 37 }),
  'sysinfo.showHardwareTab': () => ({ show: true }),
  'method.device.board.product': () => ({ boardProduct: 'Standard Board', boardBrand: 'Generic', sn: 'SN-0001' }),
})
