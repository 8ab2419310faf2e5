import { recordToBytes, RtmqTopic, textToBytes } from '@shared/message-packets'
import { EventBus } from '@shared/registry'
import { type LinkTools, pageLinkTools } from '../connection/linkTools'
import { type ConnectAnswer, NetBase } from '../connection/NetBase'
import type { Reason } from '../connection/reasons'
import type { ConnectionOptions } from '../connection/settings'
import { BaseController, sdkVersion } from '../controllers/BaseController'
import { ChatroomController, GroupMessageController, SingleMessageController } from '../controllers/ChatController'
import { ImCmdController } from '../controllers/ImCmdController'
import { ImDataController } from '../controllers/ImDataController'
import {
  type ChatMessage,
  ImEvent,
  type ImEvents,
  type Notice,
  TargetType,
  type TextRoomCommand,
  type TextSingleCommand,
} from '../controllers/imEvents'
import { NotifyController } from '../controllers/NotifyController'
import { ChunksManager } from '../request/ChunksManager'
import type { createCallReq } from '../request/createCallReq'
import { isUserId } from '../request/ids'
import { SeqMapManager } from '../request/SeqMapManager'
import type { CallContext, OperationArgument } from '../request/types'
import { joinMessage, joinRoomCommands } from './joinMessages'
import { type PlainOperationName, plainOperations } from './plainOperations'

export interface MsSDKOptions extends Omit<ConnectionOptions, 'data' | 'will'> {
  /** Sent at login. */
  auth?: object
  data?: object
  will?: string
  debug?: boolean
}

type Built = ReturnType<typeof createCallReq>
type Listener<Value> = (value: Value, context: CallContext) => void

const historyTypes = [1, 2, 3]
const historyPageSize = 100

/** A client of the message centre: chats, commands to devices, rooms and groups. */
class MessageClient extends EventBus<ImEvents> {
  isInit = false
  readonly chunksManager = new ChunksManager()
  netBase!: NetBase
  initInfo: MsSDKOptions = {}
  baseController!: BaseController
  singleMessageController!: SingleMessageController
  groupMessageController!: GroupMessageController
  chatroomController!: ChatroomController
  notifyController!: NotifyController
  imDataController!: ImDataController
  imCmdController!: ImCmdController

  constructor(private readonly tools: LinkTools = pageLinkTools) {
    super()
  }

  /** Prepares a new connection, or takes over one that exists. Gives nothing when the settings don't serve. */
  init(options: MsSDKOptions | NetBase): this | undefined {
    if (options instanceof NetBase) {
      const { initInfo } = options
      this.initInfo = { ...initInfo, data: undefined, will: undefined }
      this.createControllers(options)
      this.isInit = true
      return this
    }
    this.initInfo = options
    const { uid, auth, data, domain, host = domain, token, pwd = token, ...others } = options
    if (uid !== undefined && !isUserId(uid)) return this
    this.createControllers(new NetBase(this.tools))
    try {
      this.baseController.init({ ...others, uid, host, pwd, authInfo: auth ?? data })
      this.isInit = true
      return this
    } catch {
      this.isInit = false
      return undefined
    }
  }

  login() {
    if (this.isInit) this.baseController.start()
    return this
  }

  /** `timeout` in seconds. */
  logout(options?: { timeout?: number }) {
    if (this.isInit) this.baseController.stop(options)
    return this
  }

  /** For when the page wakes up: the next attempt comes after a second. */
  reconnect() {
    if (this.isInit) this.baseController.reconnect()
    return this
  }

  getIsConnected() {
    return this.isInit && this.baseController.getIsConnected()
  }

  getSDKVersion() {
    return sdkVersion
  }

  getSeqMapManager() {
    return SeqMapManager
  }

  _saveSeqMap(key: string | number, seq: number) {
    return SeqMapManager.saveToSeqMap(key, seq)
  }

  _getSeqMap(key: string | number) {
    return SeqMapManager.getFromSeqMap(key)
  }

  onMessageRecv(listener: Listener<ChatMessage | ChatMessage[]>) {
    return this.listen(ImEvent.MESSAGE_RECV, (received, context) => {
      const message = joinMessage(received, this.chunksManager)
      if (message) listener(message, context)
    })
  }

  onMessageListRecv(listener: Listener<ChatMessage[]>) {
    return this.listen(ImEvent.MESSAGE_LIST_RECV, listener)
  }

  onNoticeRecv(listener: Listener<Notice | Notice[]>) {
    return this.listen(ImEvent.NOTICE_RECV, listener)
  }

  onSingleCommandRecv(listener: Listener<TextSingleCommand>) {
    return this.listen(ImEvent.SINGLE_CMD_RECV, listener)
  }

  onRoomCommandRecv(listener: Listener<TextRoomCommand | TextRoomCommand[]>) {
    return this.listen(ImEvent.ROOM_CMD_RECV, (received, context) => {
      for (const command of joinRoomCommands(received, this.chunksManager)) listener(command, context)
    })
  }

  /** Like `onDisconnect` and `onError`, it belongs to the connection: add it after each `init`. */
  onConnect(listener: (reason: Reason, answer: ConnectAnswer) => void) {
    if (this.isInit) this.baseController.onConnect(listener)
    return this
  }

  onDisconnect(listener: (reason: Reason) => void) {
    if (this.isInit) this.baseController.onDisconnect(listener)
    return this
  }

  onError(listener: (event: Event) => void) {
    if (this.isInit) this.baseController.onError(listener)
    return this
  }

  sendSingleMessage(argument: OperationArgument) {
    return this.sendChat('singleChat', argument, withReadNumber(argument.data, TargetType.single))
  }

  sendGroupMessage(argument: OperationArgument) {
    return this.sendChat('groupChat', argument, withReadNumber(argument.data, TargetType.group))
  }

  sendRoomMessage(argument: OperationArgument) {
    return this.sendChat('roomChat', argument, { ...argument.data, target_type: TargetType.room })
  }

  /** To the named users, on the named platforms. */
  sendIMSingleCommand(argument: OperationArgument) {
    return this.sendCommand('singleCmd', argument)
  }

  sendIMRoomCommand(argument: OperationArgument) {
    return this.sendCommand('roomCmd', argument)
  }

  callMethod(method: string, argument?: OperationArgument): Built {
    return this.ask(method, argument)
  }

  pullHisSingleMessage(argument: OperationArgument) {
    return this.pullHistory('pullHisSingleMessage', argument)
  }

  pullHisGroupMessage(argument: OperationArgument) {
    return this.pullHistory('pullHisGroupMessage', argument)
  }

  pullHisRoomMessage(argument: OperationArgument) {
    return this.pullHistory('pullHisRoomMessage', argument)
  }

  /** All messages of a room after the given one. */
  pullHisRoomMessageLoop(argument: OperationArgument, gathered: ChatMessage[] = []): void {
    const { data: { seq_id, roomid, msg_types } = {}, onSuccess, onFail, onTimeout } = argument
    if (!seq_id) return onFail?.({ code: -1, message: 'seq_id is not valid.' })
    if (!roomid) return onFail?.({ code: -1, message: 'roomId is not valid.' })
    this.pullHisRoomMessage({
      data: { roomid, seq_id, order: true, msg_types: msg_types ?? historyTypes, size: historyPageSize },
      onSuccess: ({ code, data: page = [] }: { code: number; data?: ChatMessage[] }, context) => {
        const last = page.at(-1)
        if (!last) return onSuccess?.({ data: gathered, code }, context)
        const next = { ...argument, data: { ...argument.data, seq_id: last.seq_id } }
        this.pullHisRoomMessageLoop(next, [...gathered, ...page])
      },
      onFail,
      onTimeout,
    })
  }

  pullHisRoomCommand(argument: OperationArgument) {
    return this.ask('pullHisRoomCmd', argument, { topic: RtmqTopic.imCmd })
  }

  _pullSingleMessage(argument: OperationArgument) {
    return this.ask('pullSingleMessage', argument)
  }

  _pullGroupMessage(argument: OperationArgument) {
    return this.ask('pullGroupMessage', argument)
  }

  _pullRoomMessage(argument: OperationArgument) {
    return this.ask('pullRoomMessage', argument)
  }

  private createControllers(netBase: NetBase) {
    this.netBase = netBase
    const baseController = new BaseController(this, netBase)
    const chats = {
      singleMessageController: new SingleMessageController(this, baseController),
      groupMessageController: new GroupMessageController(this, baseController),
      chatroomController: new ChatroomController(this, baseController),
    }
    const notifyController = new NotifyController({ client: this, baseController, ...chats })
    const platform = () => this.initInfo.platform
    Object.assign(this, chats, {
      baseController,
      notifyController,
      imDataController: new ImDataController({ client: this, baseController, ...chats, notifyController, platform }),
      imCmdController: new ImCmdController(this, baseController, notifyController),
    })
    baseController.onRecv((payload, context) => {
      if (context.topic === RtmqTopic.imData) this.imDataController.receive(payload, context)
      if (context.topic === RtmqTopic.imCmd) this.imCmdController.receive(payload, context)
    })
  }

  private listen<Name extends keyof ImEvents>(name: Name, listener: (...event: ImEvents[Name]) => void) {
    if (this.isInit) this.on(name, (event) => listener(...event))
    return this
  }

  private ask(
    method: string,
    argument: OperationArgument = {},
    { topic, sizeLimit }: { topic?: string; sizeLimit?: number } = {},
  ): Built {
    return this.isInit ? this.baseController.ask({ method, data: argument, topic }, sizeLimit) : undefined
  }

  private sendChat(method: string, argument: OperationArgument, data: object) {
    return this.ask(method, { ...argument, data }, { sizeLimit: this.initInfo.maxMessageSize })
  }

  private sendCommand(method: string, argument: OperationArgument) {
    const data = { ...argument.data, msg: toBytes(argument.data?.msg) }
    const limits = { topic: RtmqTopic.imCmd, sizeLimit: this.initInfo.maxMessageSize }
    return this.ask(method, { ...argument, data }, limits)
  }

  private pullHistory(method: string, argument: OperationArgument) {
    return this.ask(method, { ...argument, data: { msg_types: historyTypes, ...argument.data } })
  }
}

function withReadNumber(data: OperationArgument['data'] = {}, target_type: number) {
  const target_id = String(data.target_id)
  return { ...data, target_type, target_id, sync_seq: SeqMapManager.get(target_id) }
}

function toBytes(message: unknown) {
  if (message instanceof Uint8Array) return message
  return typeof message === 'string' ? textToBytes(message) : recordToBytes(message ?? {})
}

type PlainOperations = { [Name in PlainOperationName]: (argument?: OperationArgument) => Built }

for (const name of plainOperations) {
  Object.defineProperty(MessageClient.prototype, name, {
    value(this: MessageClient, argument?: OperationArgument) {
      return this.callMethod(name, argument)
    },
  })
}

export type MsSDK = MessageClient & PlainOperations
export const MsSDK = MessageClient as unknown as new (tools?: LinkTools) => MsSDK
