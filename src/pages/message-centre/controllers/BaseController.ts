/*
 * Sends requests over a NetBase connection, decodes replies and pushes into payloads, and keeps
 * the reading positions of conversations in SeqMapManager, which other controllers use too. A
 * request passes from ask through createCallReq to call, whose callbacks decode the answer before
 * the requester's handlers run. Whenever the connection reports that it is up, getActiveConvList
 * fetches the recent conversations, and handleSyncMessage pages through those that lag behind,
 * emitting the messages to the client. That happens only once a listener has been given to
 * onConnect, because the synchronisation hangs on that registration.
 */
import { bytesToRecord, clientCommands, recordToBytes, RtmqTopic, textToBytes } from '@shared/message-packets'
import type { ConnectAnswer, NetBase } from '../connection/NetBase'
import type { Reason } from '../connection/reasons'
import type { ConnectionOptions } from '../connection/settings'
import { type CallInput, createCallReq } from '../request/createCallReq'
import { SeqMapManager } from '../request/SeqMapManager'
import type { CallContext, CallRequest, RtmqData } from '../request/types'
import { type ChatMessage, type ImEmitter, ImEvent, type PushPayload } from './imEvents'
import { PullProgress } from './PullProgress'

export interface Conversation {
  target_type: number
  target_id: string
  /** Read up to here. */
  ack_seq: number
  last_seq?: number
}

export const sdkVersion = '6.0.0-bate.6'

const syncedDaysMs = 15 * 24 * 60 * 60 * 1000
const pageSize = 20
const serverTimeout = { code: -2, message: '服务器超时' }

/** Carries requests and pushes between the client and its connection, and brings conversations up to date. */
export class BaseController {
  constructor(
    private readonly client: ImEmitter,
    private netBase: NetBase,
  ) {}

  init({ authInfo = {}, will = '', ...options }: Omit<ConnectionOptions, 'data'> & { authInfo?: object }) {
    const willBytes = typeof will === 'string' ? textToBytes(will) : will
    return this.netBase.init({ ...options, will: willBytes, data: recordToBytes(authInfo) })
  }

  /** Builds a request and sends it, or each of its parts. */
  ask(input: CallInput, sizeLimit?: number) {
    const built = createCallReq(input, sizeLimit)
    // Brings the three possible results to one list: nothing becomes [], a single request becomes
    // [request], and a list of parts stays as it is. If input.async is undefined, the default in
    // call takes the flag of the request itself.
    for (const request of [built ?? []].flat()) this.call(request, input.async)
    return built
  }

  call(request?: CallRequest, async = request?.async) {
    if (!request) return
    const { rtmqData, onSuccess, onFail, onTimeout } = request
    const { traceid, topic } = rtmqData
    const tellTimeout = () => onTimeout?.(serverTimeout, { traceid, topic })
    this.netBase.call({
      rtmqData,
      async,
      onSuccess: (ack) => {
        const payload = this.tryToParse(ack)
        // As good as no reply.
        if (!payload) return tellTimeout()
        // Comes before the requester's handler, so a number stored here is already in
        // SeqMapManager when that handler runs.
        this.noteSentChat(payload, rtmqData)
        onSuccess?.(payload.data, contextOf(ack, payload))
      },
      onFail: (ack) => {
        const { code, message } = ack
        // The body of a refusal may be unreadable. Only the method is then missing, as code and
        // message come from the reply itself.
        const method = this.tryToParse(ack)?.method
        onFail?.({ code, message }, { traceid: ack.traceid, topic: ack.topic, method })
      },
      onTimeout: tellTimeout,
    })
  }

  send({ rtmqData, onSuccess, onFail, onTimeout }: CallRequest) {
    const { traceid, topic } = rtmqData
    this.netBase.send({
      rtmqData,
      // Unlike call, this decodes no reply: the handler gets null, and the context is taken from
      // the request.
      onSuccess: () => onSuccess?.(null, { traceid, topic }),
      onFail: ({ code, message }) => onFail?.({ code, message }, { traceid, topic }),
      onTimeout: () => onTimeout?.(serverTimeout, { traceid, topic }),
    })
  }

  start() {
    this.netBase.start()
  }

  stop(options?: { timeout?: number }) {
    this.netBase.stop(undefined, options)
  }

  reconnect() {
    this.netBase.activate()
  }

  getIsConnected() {
    return this.netBase.getIsConnected()
  }

  updateAuth(auth: object) {
    // The version is spread last, so it replaces one that auth may carry.
    this.netBase.updateAuth(recordToBytes({ ...auth, version: sdkVersion }))
  }

  updateNetBase(netBase: NetBase) {
    // Listeners registered earlier stay with the previous NetBase; nothing here moves them to the
    // new one.
    this.netBase = netBase
  }

  onRecv(listener: (payload: PushPayload, context: CallContext) => void) {
    this.netBase.onRecv((push) => {
      const payload = this.tryToParse(push)
      if (payload) listener(payload, { ...contextOf(push, payload), data: payload.data })
    })
  }

  onConnect(listener: (reason: Reason, answer: ConnectAnswer) => void) {
    this.netBase.onConnect((reason, answer) => {
      listener(reason, answer)
      // The listener hears of the connection first, before the synchronisation can emit messages.
      this.getActiveConvList()
    })
  }

  onDisconnect(listener: (reason: Reason) => void) {
    this.netBase.onDisconnect(listener)
  }

  onError(listener: (event: Event) => void) {
    this.netBase.onError(listener)
  }

  /**
   * Throws when the bytes can't be decoded, which is why received data goes through tryToParse.
   * Other topics give an empty method with the raw bytes, so a switch on the method matches
   * nothing.
   */
  parseReceivedData({ topic, data }: Pick<RtmqData, 'topic' | 'data'>): PushPayload {
    if (topic === RtmqTopic.imCmd) return clientCommands.decode(data)
    if (topic === RtmqTopic.imData || topic === RtmqTopic.pushData) return bytesToRecord(data) as PushPayload
    return { method: '', data }
  }

  /** Reads what was missed in the conversations of the last days. */
  getActiveConvList() {
    const onSuccess = ({ conv_list = [] }: { conv_list?: Conversation[] }) => {
      // The first loop gives every conversation its starting number before the second sends any
      // request. An ack_seq of 5 with a last_seq of 8 leads to a pull; without a last_seq the
      // comparison is with 0 and nothing is asked.
      for (const conversation of conv_list) this.updateConvAck(conversation)
      for (const conversation of conv_list) {
        if (conversation.ack_seq < (conversation.last_seq ?? 0)) this.handleSyncMessage(conversation)
      }
    }
    this.ask({
      method: 'getActiveConvList',
      data: { data: { sync_time: 0, duration: syncedDaysMs, size: 50 }, onSuccess },
    })
  }

  /** Reads page after page. A request for no messages at all tells the centre what has been read. */
  handleSyncMessage(conversation: Conversation, size = pageSize, async = false, progress = new PullProgress()) {
    const { target_type, target_id, ack_seq } = conversation
    const before = SeqMapManager.get(target_id)
    const onSuccess = ({ msgs = [], unread }: { msgs?: ChatMessage[]; unread: number }, context: CallContext) => {
      SeqMapManager.saveToSeqMap(target_id, highest(msgs.map(({ seq_id }) => seq_id)))
      // The page goes out as one array, which can be empty.
      this.client.emit(ImEvent.MESSAGE_RECV, [msgs, context])
      // Written as a negation so that a reply without unread also counts as finished.
      if (!(unread > 0)) this.handleSyncMessage(conversation, 0, true)
      else if (!progress.isStuck(msgs, before, SeqMapManager.get(target_id))) {
        // Later pages have pageSize, whatever size the first one had. The same progress is passed
        // on, since its count of empty pages must outlive a single page.
        this.handleSyncMessage(conversation, pageSize, async, progress)
      }
    }
    // A stored 0 falls back to the conversation's ack_seq: 0 and 40 ask from 40, while 55 and 40
    // ask from 55.
    const data = { target_type, target_id, sync_seq: before || ack_seq, size }
    this.ask({ method: 'syncMessage', data: { data, onSuccess }, async })
  }

  updateConvAck({ target_id, ack_seq }: Conversation) {
    // Fills in only a number that is still 0. After a reconnect, a stored 12 is therefore not set
    // back by an ack_seq of 10.
    if (SeqMapManager.get(target_id) === 0) SeqMapManager.set(target_id, ack_seq)
  }

  /** The reply to a chat message says how far its conversation has come. */
  private noteSentChat({ method, data }: PushPayload, sent: RtmqData) {
    if (method !== 'singleChat' && method !== 'groupChat') return
    // The stored number stays untouched here, because the synchronisation starts from it and a
    // jump to the new seq_id could pass over messages not yet fetched.
    if (data.last_seq) return this.getActiveConvList()
    // The conversation is read from the sent message, which decodes in the same way as a push.
    const { data: message } = this.parseReceivedData(sent)
    SeqMapManager.set(message.target_id, data.seq_id)
  }

  /** A push or reply that can't be read is dropped, like a broken frame. */
  private tryToParse(received: RtmqData): PushPayload | undefined {
    try {
      return this.parseReceivedData(received)
    } catch {
      return undefined
    }
  }
}

function contextOf({ traceid, topic }: RtmqData, { time, method }: PushPayload): CallContext {
  return { traceid, topic, time, method }
}

/**
 * The 0 covers an empty list, for which Math.max alone would give -Infinity. [3, 9, 4] gives 9.
 */
export const highest = (numbers: number[]) => Math.max(0, ...numbers)
