import type { Unsubscribe } from '../exposed'
import type { ChannelContract } from './channelContract'

export interface IotState {
  /** Empty until known; never changes afterwards. */
  deviceId: string
  /** The IoT connection is up. */
  state?: boolean
  version: string
  osType?: unknown
}

export interface IotDeviceInfo {
  app?: { version: string; ip: string }
  iot?: IotState
  device?: Record<string, unknown>
}

export interface IotCommands {
  getConnectInfo(): Promise<IotState>
  getDeviceInfo(): Promise<IotDeviceInfo>
  /** Sends an event or service call to the cloud and answers with its data. */
  push(method: string, params: unknown): Promise<any>
  connect(): Promise<void>
  whenConnected(): Promise<void>
  onConnectStatus(handler: (state: IotState) => void): Unsubscribe
  onDeviceInfoUpdate(handler: (info: IotDeviceInfo) => void): Unsubscribe
  /** A command of the cloud by its method, or a property by its name. */
  onPull(method: string, handler: (params: any) => void): Unsubscribe
}

export const iotChannel: ChannelContract<IotCommands> = {
  name: 'Iot',
  commands: {
    getConnectInfo: 'invoke',
    getDeviceInfo: 'invoke',
    push: 'invoke',
    connect: 'invoke',
    whenConnected: 'invoke',
    onConnectStatus: 'listen',
    onDeviceInfoUpdate: 'listen',
    onPull: 'listen',
  },
}
