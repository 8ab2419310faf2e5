/*
 * Keeps one WebSocket to the message centre signed in and alive. start() finds the address and
 * opens a socket, which sends the login as soon as it opens. Arriving frames go to the listeners
 * on an event bus first, then settle the waiting request with the same number. When the socket
 * closes, a few flags decide between a final end, which removes all listeners, and a new attempt
 * after a growing delay. init() must have given the settings before start() is called.
 */
import {
  bytesToRecord,
  type CentreCmd,
  type ClientCmd,
  clientFrames,
  type FramePayload,
  type ReceivedFrame,
} from '@shared/message-packets'
import { EventBus, uuid } from '@shared/registry'
import type { RtmqData } from '../request/types'
import { AckRequest } from './AckRequest'
import { ExceptionHandle } from './ExceptionHandle'
import { type LinkTools, pageLinkTools } from './linkTools'
import { CloseReason, ConnectReason, type Reason } from './reasons'
import { type ConnectionOptions, type ConnectionSettings, hasValidClientId, readSettings } from './settings'
import { SocketAdapter, SocketState } from './SocketAdapter'

type CentreFrame = ReceivedFrame<CentreCmd>
type FrameEvents = { [Name in CentreCmd]: FramePayload<Name> }

/** A request on the wire and who hears of its end. */
export interface LinkRequest<Reply> {
  rtmqData: RtmqData
  /** Nobody waits for the reply. */
  async?: boolean
  onSuccess?(reply: Reply): void
  onFail?(reply: Reply): void
  onTimeout?(rtmqData: RtmqData): void
}

/** An accepted login, its data parsed. */
export type ConnectAnswer = Omit<FramePayload<'CONNECTACK'>, 'data'> & { data: unknown }

const longestDelaySeconds = 60
const closingPatienceMs = 5000

/** The one connection to the message centre: signs in, matches replies to requests, and comes back after a drop. */
export class NetBase {
  initInfo?: ConnectionSettings
  /**
   * A copy of the settings, taken only when the client id is valid; after an invalid one it keeps
   * its earlier content while initInfo already holds the new.
   */
  commonCoreInfo?: ConnectionSettings
  websocket?: SocketAdapter
  /** Token of the last accepted login; an automatic one names it again. */
  signsure = ''
  reconnectTryCount = 0
  isAutoReconnect = true
  autoReconnectOnFail = false
  private readonly exceptionHandle: ExceptionHandle
  private readonly _rtmqEvent = new EventBus<FrameEvents & { disconnect: Reason; error: Event }>()
  /**
   * Requests in flight by frame number. An entry leaves with its reply or its time-out, whichever
   * comes first.
   */
  private readonly _ackRequests = new Map<number, AckRequest<any, any>>()
  /**
   * Runs on across sockets, so a request left over from a dropped link can't share its number with
   * a new one.
   */
  private _seq = 0
  /** Seconds to wait for the message centre's farewell. */
  private readonly _timeout = 30
  private _isConnected = false
  /** Closed by the user or refused by the centre: nothing brings the link back but a new start. */
  private _isUserClose = false
  /** An automatic login is planned or under way. */
  private _isReconnecting = false
  private _closeReason: Reason = CloseReason.unknow
  private _connectReason?: Reason
  private reconnectTime?: ReturnType<typeof setTimeout>
  private closingTime?: ReturnType<typeof setTimeout>
  /** The lookup whose answer will be used. */
  private lookup?: Promise<string>
  private stopListeningOnline?: () => void

  constructor(private readonly tools: LinkTools = pageLinkTools) {
    this.exceptionHandle = new ExceptionHandle(
      {
        giveUp: () => this._close(CloseReason.heartbeatFail),
        ping: () => {
          this._send('PING', {})
          // A socket can be closing without _close() having been called; the heartbeat then starts
          // the wait for its end.
          this.checkClosing()
        },
      },
      tools.timer,
    )
  }

  init(options: ConnectionOptions) {
    if (this.initInfo?.uid === options.uid && this.websocket?.getReadyState() === SocketState.open) {
      throw new Error('uid already in connection')
    }
    this.initInfo = readSettings(options)
    if (hasValidClientId(this.initInfo)) {
      this.commonCoreInfo = { ...this.initInfo }
      this.isAutoReconnect = options.isAutoReconnect !== false
      this.autoReconnectOnFail = options.autoReconnectOnFail ?? false
    }
    return this
  }

  start() {
    const { host, appid } = this.settings()
    if (/^wss?:\/\//.test(host)) {
      // Forgetting an earlier lookup keeps its late answer from replacing the socket opened here.
      this.lookup = undefined
      this.connectWebSocket(host)
      return this
    }
    const lookup = this.tools.findRoute(host, appid)
    this.lookup = lookup
    void lookup.then((url) => {
      // Closed or started anew in the meantime.
      if (this.lookup !== lookup) return
      this.lookup = undefined
      this.connectWebSocket(url)
    })
    return this
  }

  /** Says good-bye and closes the link for good. */
  stop(will?: Uint8Array, { timeout = this._timeout }: { timeout?: number } = {}) {
    // Set before anything closes, because handleClose() reads it to tell a logout from a drop that
    // calls for a new attempt.
    this._isUserClose = true
    this.lookup = undefined
    const socket = this.websocket
    if (!socket) return this
    // Nobody is signed in on the other side yet, or any more.
    if (socket.getReadyState() !== SocketState.open) return this.giveUp(socket, CloseReason.userClose)

    // Runs on the farewell's answer or on the time-out and removes the other of the two. The
    // socket is compared because a new start may have replaced it meanwhile.
    const finish = () => {
      clearTimeout(timer)
      this._rtmqEvent.off('DISCONNECTACK', finish)
      if (this.websocket === socket) this._close(CloseReason.userClose)
    }
    const timer = setTimeout(finish, timeout * 1000)
    this._rtmqEvent.on('DISCONNECTACK', finish)
    this._send('DISCONNECT', { will: will ?? this.commonCoreInfo?.will })
    return this
  }

  private giveUp(socket: SocketAdapter, reason: Reason) {
    // An abandoned socket reports no close any more, so handleEnd() has to be called by hand.
    socket.abandon()
    this._closeReason = reason
    this.handleEnd()
    return this
  }

  /** Pushes to the message centre. */
  send(request: LinkRequest<FramePayload<'PUSHACK'>>) {
    return this.ask('PUSH', request)
  }

  call(request: LinkRequest<FramePayload<'CALLACK'>>) {
    return this.ask('CALL', request)
  }

  onRecv(listener: (push: FramePayload<'PUSH'>) => void) {
    this._rtmqEvent.on('PUSH', listener)
    return this
  }

  onConnect(listener: (reason: Reason, answer: ConnectAnswer) => void) {
    this._rtmqEvent.on('CONNECTACK', (answer) => {
      const reason = this._connectReason ?? ConnectReason.userConnect
      // Used up by a refused login as well, so that the next one isn't taken for an automatic one.
      this._connectReason = undefined
      if (answer.code === 0) listener(reason, { ...answer, data: parseLoginData(answer.data) })
    })
    return this
  }

  onDisconnect(listener: (reason: Reason) => void) {
    this._rtmqEvent.on('disconnect', listener)
    return this
  }

  onError(listener: (event: Event) => void) {
    this._rtmqEvent.on('error', listener)
    return this
  }

  getIsConnected() {
    return this._isConnected
  }

  /** The next automatic login comes after a second. */
  activate() {
    this.reconnectTryCount = 0
  }

  /** For the next login. */
  updateAuth(data: Uint8Array) {
    // Both objects are changed because they are separate copies; signIn() reads initInfo.
    if (this.initInfo) this.initInfo.data = data
    if (this.commonCoreInfo) this.commonCoreInfo.data = data
  }

  private settings() {
    if (!this.initInfo) throw new Error('The connection to the message centre has no settings yet.')
    return this.initInfo
  }

  private connectWebSocket(url: string) {
    this._isUserClose = false
    // Only an automatic login resumes with the old token. reconnectNow() leaves _isReconnecting
    // set until here for that reason.
    if (!this._isReconnecting) this.signsure = ''
    // Takes the handlers off the old socket first. Its late close event would otherwise run
    // handleClose() against the new link.
    this.websocket?.abandon()
    this._isConnected = false
    this.exceptionHandle.stop()

    const socket = new SocketAdapter(this.tools.openSocket(url))
    this.websocket = socket
    socket.onOpen(() => this.signIn(socket))
    socket.onMessage((bytes) => this.receive(bytes))
    socket.onError((event) => {
      this._rtmqEvent.emit('error', event)
      this._close(CloseReason.websocketError)
    })
    socket.onClose(() => this.handleClose())
    // One listener serves all sockets of this connection until handleEnd() removes it. Coming
    // online is what restarts a browser's attempts, as _reconnect() plans none while offline.
    this.stopListeningOnline ??= this.tools.onOnline(() => {
      this._reconnect()
      this.checkClosing()
    })
  }

  private signIn(socket: SocketAdapter) {
    const { appid, cid, uid, pwd, data, will, version, platform, heartbeat, timeout } = this.settings()
    const login = { traceid: uuid(), appid, cid, uid, pwd, data, will, version, platform, heartbeat }
    this.request<FramePayload<'CONNECTACK'>>('CONNECT', { ...login, signsure: this.signsure }, timeout)
      .onSuccess(({ token }) => {
        this.signsure = token
        this._isReconnecting = false
        this.reconnectTryCount = 0
        this._closeReason = CloseReason.unknow
      })
      .onFail(({ code, message, traceid }) => {
        // Makes the close that follows final. With autoReconnectOnFail the flag stays as it is and
        // handleClose() plans another login.
        if (!this.autoReconnectOnFail) this._isUserClose = true
        this._close({ code, message, traceid })
      })
      .onTimeout(() => {
        // The time-out outlives the socket: after a drop, another login may already be under way
        // on a new one, which must not be closed.
        if (this.websocket === socket) this._close(CloseReason.connectTimeout)
      })
  }

  private receive(bytes: Uint8Array) {
    const frame = readFrame(bytes)
    if (!frame) return
    // Any readable frame counts as a sign of life, not only the answer to a ping.
    this.exceptionHandle.noteFrame()
    if (frame.cmd === 'PUSH' && frame.payload.ack) {
      const { traceid, topic } = frame.payload
      // Acknowledged under the push's own number and before the listeners run, so their work
      // doesn't delay it.
      this._send('PUSHACK', { traceid, topic }, frame.seq)
    }
    if (frame.cmd === 'CONNECTACK' && frame.payload.code === 0) {
      // Set before the listeners hear of the login, so that one which asks getIsConnected() or
      // sends at once finds the link ready.
      this._isConnected = true
      this.exceptionHandle.start(this.settings().heartbeat)
    }
    this._rtmqEvent.emit(frame.cmd, frame.payload as never)
    this.settle(frame)
  }

  private settle({ seq, payload }: CentreFrame) {
    const request = this._ackRequests.get(seq)
    // A push has no code. The centre numbers its own, so its number may equal that of a request.
    if (!request || !('code' in payload)) return
    // Removed first, so a second reply with this number finds nothing to settle.
    this._ackRequests.delete(seq)
    request.settle(payload.code === 0 ? 'success' : 'fail', payload)
  }

  private ask<Reply extends object>(cmd: 'PUSH' | 'CALL', request: LinkRequest<Reply>) {
    const { rtmqData, async, onSuccess, onFail, onTimeout } = request
    // No AckRequest is made here, so none of the callbacks will run and no time-out is kept.
    if (async) {
      this._send(cmd, rtmqData)
      return this
    }
    this.request<Reply, RtmqData>(cmd, rtmqData, this.settings().timeout)
      .onSuccess((reply) => onSuccess?.(reply))
      .onFail((reply) => onFail?.(reply))
      .onTimeout((asked) => onTimeout?.(asked))
    return this
  }

  /** Sends a frame whose reply somebody waits for. */
  private request<Reply extends object, Asked extends object = object>(
    cmd: ClientCmd,
    payload: Asked,
    timeoutSeconds: number,
  ) {
    // _send() takes the same number as its default. Nothing may be sent between this line and that
    // call, or the reply would be matched to the wrong request.
    const seq = this._seq
    const request = new AckRequest<Reply, Asked>(payload, timeoutSeconds)
    this._ackRequests.set(seq, request)
    request.onTimeout(() => this._ackRequests.delete(seq))
    this._send(cmd, payload)
    return request
  }

  /** Every frame takes a number, also one that bears the number of what it answers. */
  private _send<Name extends ClientCmd>(cmd: Name, payload: Partial<FramePayload<Name>>, seq = this._seq) {
    this._seq++
    const state = this.websocket?.getReadyState()
    // While the socket is connecting or closing the frame is dropped without a word; a waiting
    // request then ends by its time-out. On a closed socket the listeners are told of the
    // disconnect once more.
    if (state === SocketState.open) this.websocket?.send(clientFrames.encode(cmd, seq, payload))
    else if (state === SocketState.closed) this._rtmqEvent.emit('disconnect', this._closeReason)
  }

  private _close(reason: Reason) {
    // Only noted here. The listeners hear it when the socket reports its end, or through
    // checkClosing() when that takes too long.
    this._closeReason = reason
    this.websocket?.close()
    this.checkClosing()
  }

  private handleClose() {
    if (this._isReconnecting) this._closeReason = CloseReason.reconnectFail
    if (this._isUserClose) return this.handleEnd()
    // Has to come before _reconnect(): it clears _isConnected and _isReconnecting, and either of
    // them would stop the new attempt from being planned.
    this.announceClose()
    this._reconnect()
  }

  /** Whoever wants the link back adds the listeners again. */
  private handleEnd() {
    clearTimeout(this.reconnectTime)
    // The listeners must hear of the end before clearAll() removes them.
    this.announceClose()
    this._rtmqEvent.clearAll()
    this.websocket = undefined
    this.stopListeningOnline?.()
    this.stopListeningOnline = undefined
  }

  private announceClose() {
    this._isConnected = false
    this._isReconnecting = false
    this.exceptionHandle.stop()
    this._rtmqEvent.emit('disconnect', this._closeReason)
  }

  /** Without a network a socket may take minutes to close. */
  private checkClosing() {
    const socket = this.websocket
    // One wait at a time, and only for a socket that is closing; an open or closed one needs none.
    if (this.closingTime || socket?.getReadyState() !== SocketState.closing) return
    this.closingTime = setTimeout(() => {
      this.closingTime = undefined
      const isStuck = this.websocket === socket && socket.getReadyState() === SocketState.closing
      if (!isStuck) return
      // After a logout or a refused login.
      if (this._isUserClose) return void this.giveUp(socket, this._closeReason)
      this._closeReason = CloseReason.reconnectFail
      this.announceClose()
      // The stuck socket stays in place until connectWebSocket() abandons it. If it ends by itself
      // before that, handleClose() still hears it.
      this._reconnect()
    }, closingPatienceMs)
  }

  private _reconnect() {
    // Outside a browser the online state isn't consulted.
    const isReachable = this.tools.isOnline() || this.initInfo?.env !== 'browser'
    if (!isReachable || this._isConnected || this._isReconnecting || this._isUserClose || !this.isAutoReconnect) return
    this._isReconnecting = true
    clearTimeout(this.reconnectTime)
    this.reconnectTime = setTimeout(() => this.reconnectNow(), this.nextDelaySeconds() * 1000)
  }

  private reconnectNow() {
    this.reconnectTime = undefined
    // Things may have changed during the delay, for instance by a start() of the user. Clearing
    // the flag lets a later drop plan its own attempt.
    if (this._isUserClose || this._isConnected || this.isLoggingIn()) {
      this._isReconnecting = false
      return
    }
    this._connectReason = ConnectReason.reconnect
    this.start()
  }

  private isLoggingIn() {
    const state = this.websocket?.getReadyState()
    return this.lookup !== undefined || state === SocketState.connecting || state === SocketState.open
  }

  private nextDelaySeconds() {
    // Gives 1, 2, 4, 8, 16 and 32 seconds. The next would be 64, above the limit, so the count
    // returns to 0 and the wait to 1; the attempt after that waits 1 second again.
    const delay = 2 ** this.reconnectTryCount++
    if (delay <= longestDelaySeconds) return delay
    this.reconnectTryCount = 0
    return 1
  }
}

/** Nothing is known of a frame that can't be read, so nobody can be told. */
function readFrame(bytes: Uint8Array): CentreFrame | undefined {
  try {
    return clientFrames.decode(bytes)
  } catch {
    return undefined
  }
}

function parseLoginData(data: Uint8Array): unknown {
  if (data.length === 0) return ''
  try {
    return bytesToRecord(data)
  } catch {
    // Data that can't be read as a record is handed on as the raw bytes.
    return data
  }
}
