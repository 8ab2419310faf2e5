import type { Served } from '@shared/channels/channelContract'
import { type IotCommands, iotChannel, type IotDeviceInfo, type IotState } from '@shared/channels/iot'
import type { Logger } from '@shared/logger'
import { createDecorator, Emitter, EventBus } from '@shared/registry'
import { type ServiceRpcPush, SUCCESS_CODE } from '@shared/service-rpc'
import { nanoid } from 'nanoid'
import { serveChannel } from '../channels'
import { injectWsService, type WsService } from '../classroom-link'
import { injectLogger, type LoggerService } from '../logging'

/** A command of the cloud. */
interface Pull {
  method: string
  params?: Record<string, unknown>
}

/** This machine as a device of the cloud's IoT service. The classroom service holds that connection. */
@injectWsService
@injectLogger
export class IotService implements Served<IotCommands> {
  private readonly logger: Logger
  private curIotState: IotState = { deviceId: '', state: false, version: '' }
  private readonly pulls = new EventBus<Record<string, any>>()
  private readonly connectStatus = new Emitter<IotState>()
  private readonly deviceInfo = new Emitter<IotDeviceInfo>()
  private markStarted = () => {}
  private readonly started = new Promise<void>((resolve) => (this.markStarted = resolve))

  constructor(
    private readonly ws: Pick<WsService, 'call' | 'send' | 'on'>,
    logger: Pick<LoggerService, 'scope'>,
  ) {
    this.logger = logger.scope('iotService')
    serveChannel(iotChannel, this)
    ws.on('Open', () => this.connect())
    ws.on('Close', () => this.connectStatus.emit(this.mergeState({ state: false })))
    ws.on('Message', (message) => {
      if (message?.method === 'iot.forward.downCall') this.handlePull(message)
      if (message?.method === 'iot.state') this.handleState(message.param ?? {})
    })
  }

  /** Resolves once the IoT connection has been started for the first time. */
  whenConnected() {
    return this.started
  }

  /** Starts the IoT connection, without waiting for it. */
  connect() {
    this.logger.info('connecting iot....')
    this.ws.call('app.startIoT', {}).then(
      () => {
        this.logger.info('connecting iot success')
        this.markStarted()
      },
      // Tried again when the link opens the next time.
      (reason) => this.logger.error('connecting iot error', reason),
    )
  }

  onPull(name: string, handler: (params: any) => void) {
    this.pulls.on(name, handler)
    return () => this.pulls.off(name, handler)
  }

  onConnectStatus(handler: (state: IotState) => void) {
    this.connectStatus.on(handler)
    return () => this.connectStatus.off(handler)
  }

  onDeviceInfoUpdate(handler: (info: IotDeviceInfo) => void) {
    this.deviceInfo.on(handler)
    return () => this.deviceInfo.off(handler)
  }

  async getConnectInfo() {
    const info = await this.getDeviceInfo()
    return this.mergeState(info?.iot ?? {})
  }

  getDeviceInfo(): Promise<IotDeviceInfo> {
    return this.ws.call('device.info', null)
  }

  async push(method: string, params: unknown) {
    const { deviceId, state } = this.curIotState
    if (!deviceId || !state) throw new Error('iot not connected')
    const request = { deviceId, params, version: '', traceId: nanoid(), method }
    const reply = await this.ws.call('iot.forward.call', request)
    if (reply?.code !== SUCCESS_CODE) throw reply
    return reply.data
  }

  private handlePull({ param, messageId, traceId }: ServiceRpcPush<Pull>) {
    const { method, params } = param
    if (method === 'thing.property.set') {
      for (const [property, value] of Object.entries(params ?? {})) this.pulls.emit(property, value)
    }
    this.pulls.emit(method, params)
    // The cloud wants to know that the command has arrived, not what became of it.
    this.ws.send('iot.forward.downResponse', {
      messageId,
      traceId,
      param: { code: SUCCESS_CODE, data: null, message: 'success' },
    })
  }

  private handleState(info: IotDeviceInfo & Partial<IotState>) {
    this.connectStatus.emit(this.mergeState(info.iot ?? info))
    if (info.app) this.deviceInfo.emit(info)
  }

  /** The first known device id stays for good. */
  private mergeState({ deviceId, state, version, osType }: Partial<IotState>): IotState {
    const current = this.curIotState
    this.curIotState = {
      deviceId: current.deviceId || deviceId || '',
      state,
      version: version || current.version,
      osType: osType || current.osType,
    }
    return this.curIotState
  }
}

export const injectIotService = createDecorator(IotService)
