import type { LinkEvent } from '@shared/channels/rpcLink'
import type { Logger } from '@shared/logger'
import { maskSecrets } from '@shared/maskSecrets'
import { type ServiceRpcPush, type ServiceRpcReply, type ServiceRpcRequest, SUCCESS_CODE } from '@shared/service-rpc'
import { nanoid } from 'nanoid'
import WebSocket from 'ws'

export interface LinkOptions {
  /** Connects again a second after every loss. */
  reconnect: boolean
  heartbeat: boolean
  /** Time between two heartbeats, and the longest that an answer may take. */
  pongTimeout: number
  /** Sent when the connection opens. */
  headers?: Record<string, string>
}

export type IncomingMessage = ServiceRpcReply & ServiceRpcPush

export type LinkListener = (message?: ServiceRpcPush<any>) => void

interface PendingCall {
  resolve(data: unknown): void
  reject(reason?: string): void
  timer: NodeJS.Timeout
}

const reconnectDelayMs = 1000
const answerWithinMs = 30_000
const silentAfterMs = 8000
const notConnected = 'ws not connected, call error'

/** Pushes that come many times a second. */
const unloggedPushes = new Set([
  'sysinfo.performanceInfo.push',
  'base.video.statsTable',
  'base.video.stats',
  'acc.storageDriver.progressService.upload',
  'acc.storageDriver.progressService.download',
])

const forLog = (message: unknown, indent?: number) => JSON.stringify(maskSecrets(message), undefined, indent)

/**
 * Calls the methods of a local service over one WebSocket and hears its pushes. Failures are plain texts, which reach
 * the pages as they are. Listeners outlive every reconnect.
 */
export class WebsocketClient {
  private readonly options: LinkOptions
  private socket?: { address: string; link: WebSocket }
  private isOpen = false
  private readonly pendingCalls = new Map<string, PendingCall>()
  private readonly listeners: Record<LinkEvent, Set<LinkListener>> = {
    Message: new Set(),
    Open: new Set(),
    Close: new Set(),
    Error: new Set(),
    Silent: new Set(),
  }
  private reconnectTimer?: NodeJS.Timeout
  private reconnects = 0
  private heartbeatTimer?: NodeJS.Timeout
  private silenceTimer?: NodeJS.Timeout

  /** Connects to nothing while the address is empty. */
  constructor(
    private address: string,
    options: Partial<LinkOptions>,
    protected readonly logger: Logger,
  ) {
    this.options = { reconnect: true, heartbeat: true, pongTimeout: 30_000, ...options }
  }

  updateOptions(changes: Partial<LinkOptions>): LinkOptions {
    return Object.assign(this.options, changes)
  }

  /** Does nothing when the address is open or opening already. */
  connect() {
    const { address, socket } = this
    if (!address) return
    if (socket?.address === address && socket.link.readyState <= WebSocket.OPEN) return
    this.retireSocket()

    this.logger.info(`wsClient start connect ${address} ...`)
    const link = new WebSocket(address, { headers: this.options.headers })
    this.socket = { address, link }
    // A retired socket may still have something to say; nobody listens to it any more.
    const whileCurrent =
      <Args extends unknown[]>(handle: (...args: Args) => void) =>
      (...args: Args) => {
        if (this.socket?.link === link) handle(...args)
      }
    link.on(
      'message',
      whileCurrent((data) => this.receive(String(data))),
    )
    link.on(
      'open',
      whileCurrent(() => this.opened()),
    )
    link.on(
      'error',
      whileCurrent((error) => this.failed(error)),
    )
    link.on(
      'close',
      whileCurrent(() => this.closed()),
    )
    this.startHeartbeat(link)
  }

  /** Connects again afterwards, unless the options say otherwise. */
  close() {
    this.socket?.link.close()
  }

  /** Connects in a second, to the new address if there is one. */
  reconnect(address = this.address) {
    this.address = address
    if (this.reconnectTimer) return
    this.reconnectTimer = setTimeout(() => {
      this.reconnectTimer = undefined
      this.logger.info(`reconnect:  ${++this.reconnects}`)
      this.connect()
    }, reconnectDelayMs)
  }

  isConnected() {
    return this.isOpen
  }

  on(event: LinkEvent, listener: LinkListener) {
    this.listeners[event].add(listener)
    return () => this.removeHandler(event, listener)
  }

  once(event: LinkEvent, listener: LinkListener) {
    const off = this.on(event, (message) => {
      off()
      listener(message)
    })
    return off
  }

  removeHandler(event: LinkEvent, listener: LinkListener) {
    this.listeners[event].delete(listener)
  }

  /** Resolves with the `data` of the reply. */
  call(method: string, param: unknown = {}): Promise<any> {
    if (!this.isOpen) {
      this.refuse(method, param)
      return Promise.reject(notConnected)
    }
    const request: ServiceRpcRequest = { method, param, messageId: nanoid(), traceId: nanoid() }
    return new Promise((resolve, reject) => {
      const timer = setTimeout(() => {
        this.pendingCalls.delete(request.messageId)
        reject(`ws  【 ${method} 】  failed due to timeout`)
      }, answerWithinMs)
      this.pendingCalls.set(request.messageId, { resolve, reject, timer })
      this.awaitSign()
      this.write('ws call: ', request)
    })
  }

  /** Wants no reply. An argument with ids of its own, such as the answer to a pull, keeps them. */
  send(method: string, argument?: any) {
    if (!this.isOpen) return this.refuse(method, argument)
    const { messageId = nanoid(), traceId = nanoid(), param } = argument ?? {}
    this.write('ws send: ', { method, param: param || argument, messageId, traceId })
  }

  private write(tag: string, request: ServiceRpcRequest) {
    this.logger.info(tag + forLog(request))
    this.socket?.link.send(JSON.stringify(request))
  }

  private refuse(method: string, param: unknown) {
    // The method decides whether its content may be told.
    const { param: told } = maskSecrets({ method, param }) as { param: unknown }
    this.logger.error(`ws not connected, send error, method: ${method}, param: ${JSON.stringify(told)}`)
  }

  /** Gives the message as it may be logged and passed on, or nothing. */
  protected judge(message: IncomingMessage, _characters: number): IncomingMessage | undefined {
    return message
  }

  private receive(text: string) {
    const parsed = parseMessage(text)
    // Nobody could be told what it was about.
    if (!parsed) return
    this.endSilence()
    const message = this.judge(parsed, text.length)
    if (!message) return
    if (!unloggedPushes.has(message.method)) this.logger.info('onmessage, ', `msg: ${forLog(message, 2)}`)

    const call = this.pendingCalls.get(message.messageId)
    if (!call) return this.emit('Message', message)
    this.pendingCalls.delete(message.messageId)
    clearTimeout(call.timer)
    if (message.code === SUCCESS_CODE) call.resolve(message.data)
    else call.reject(message.message)
  }

  private opened() {
    this.isOpen = true
    this.logger.info('onopen')
    this.emit('Open')
  }

  private failed(error: Error) {
    this.isOpen = false
    this.logger.info(`onerror, error: ${JSON.stringify(error, undefined, 2)}`)
    this.emit('Error')
  }

  private closed() {
    this.socket = undefined
    this.lose()
    if (this.options.reconnect) this.reconnect()
  }

  /** Makes room for a socket to another address. */
  private retireSocket() {
    if (!this.socket) return
    const { link } = this.socket
    this.socket = undefined
    link.terminate()
    this.lose()
  }

  /** Whatever can be read is a sign of life. Without one since a call was made, the silence is told once. */
  private awaitSign() {
    this.silenceTimer ??= setTimeout(() => this.pendingCalls.size > 0 && this.emit('Silent'), silentAfterMs)
  }

  private endSilence() {
    clearTimeout(this.silenceTimer)
    this.silenceTimer = undefined
  }

  private lose() {
    this.endSilence()
    clearInterval(this.heartbeatTimer)
    this.emit('Close')
    this.isOpen = false
    this.logger.info('onclose')
    const calls = [...this.pendingCalls.values()]
    this.pendingCalls.clear()
    for (const { reject, timer } of calls) {
      clearTimeout(timer)
      reject(notConnected)
    }
  }

  private startHeartbeat(link: WebSocket) {
    if (!this.options.heartbeat) return
    let isAlive = true
    // Behind many messages the answer may come late.
    for (const sign of ['pong', 'message']) link.on(sign, () => (isAlive = true))
    this.heartbeatTimer = setInterval(() => {
      if (!isAlive) {
        this.logger.info('pone timeout')
        return link.terminate()
      }
      isAlive = false
      if (link.readyState === WebSocket.OPEN) link.ping()
    }, this.options.pongTimeout)
  }

  private emit(event: LinkEvent, message?: ServiceRpcPush) {
    for (const listener of this.listeners[event]) {
      try {
        listener(message)
      } catch (error) {
        // Thrown further, it would stop the socket from reading on.
        this.logger.error(`a listener of "${event}" failed`, error)
      }
    }
  }
}

function parseMessage(text: string): IncomingMessage | undefined {
  try {
    const message = JSON.parse(text)
    return typeof message === 'object' && message !== null ? message : undefined
  } catch {
    return undefined
  }
}
