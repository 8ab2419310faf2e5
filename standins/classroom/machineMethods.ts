import { noReply, type RpcMethods } from '../frame/rpcSocket'
import { thisComputer } from '../school'
import { serviceVersion } from './studentDevices'

type Push = (method: string, param: unknown) => void

const { mac, ipAddress } = thisComputer.netInfos[0]

const systemInfo = {
  mac,
  operatingSystemName: 'Linux',
  deviceId: thisComputer.deviceUid,
}

const deviceReport = {
  app: { version: serviceVersion, ip: ipAddress },
  iot: { deviceId: thisComputer.deviceUid, state: true, version: serviceVersion, osType: 'linux' },
  device: systemInfo,
}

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
export function iotMethods(push: Push): RpcMethods {
  let deviceTokens = 0
  return {
    'app.startIoT': () => {
      setImmediate(() => push('iot.state', deviceReport))
      return {}
    },
    'device.info': () => deviceReport,
    'iot.forward.call': ({ method }) => {
      const isToken = method === 'thing.service.createDeviceToken'
      const data = isToken ? { success: true, token: `device-token-${++deviceTokens}` } : null
      return { code: '000000', data, message: 'success' }
    },
    'iot.forward.downResponse': () => noReply,
  }
}

/** This computer's own hardware and system. */
export const machineMethods: RpcMethods = {
  ...Object.fromEntries(recordedOnly.map((method) => [method, () => ({})])),
  'sysinfo.systemInfo': () => systemInfo,
  'sysinfo.performanceInfo': () => ({ cpuUsage: 12, memoryUsage: 41, diskUsage: 37 }),
  'sysinfo.showHardwareTab': () => ({ show: true }),
  'method.device.board.product': () => ({ boardProduct: 'Standard Board', boardBrand: 'Generic', sn: 'SN-0001' }),
}
