/*
 * Speaks the centre's side of the message protocol on each WebSocket and passes chats and commands
 * between signed-in clients. A socket first has to get through CONNECT; from then on its CALL
 * frames are decoded by topic, as records for chats or as binary commands, and answered with a
 * CALLACK. What concerns other clients goes to them as PUSH frames. Chats are kept in
 * `Conversations` and room commands in a list here, so that clients can fetch later what they
 * missed. Tests can plan replies or broken links through `control`, which is asked before the
 * regular handling.
 */
import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import {
  bytesToRecord,
  centreCommands,
  centreFrames,
  type CentreCmd,
  type ClientCmd,
  type FramePayload,
  type ReceivedFrame,
  recordToBytes,
  type RoomCommand,
  RtmqTopic,
  textToBytes,
} from '../../../src/shared/message-packets'
import type { Control } from '../../frame/control'
import type { Sessions } from '../sessions'
import { Conversations, targetTypes } from './conversations'

/**
 * One signed-in link. A user may have several, even on the same platform.
 */
interface Client {
  socket: WebSocket
  appid: string
  uid: string
  platform: number
}

type ImDataMethod = (record: any, client: Client) => unknown

const kicked = 2
const refused = 401

/** The message centre: signs in clients by their token and carries chats and commands between them. */
export class MessageCentre {
  /**
   * Holds a link from its successful login until its socket closes. Whoever isn't in here gets no
   * pushes and counts as offline.
   */
  private readonly clients = new Set<Client>()
  private readonly conversations = new Conversations()
  /**
   * One list for all rooms, in the order of arrival. Numbers count across rooms, so those of a
   * single room can have gaps.
   */
  private readonly roomCommands: RoomCommand[] = []
  /** Given out at a login; the next automatic one may name it in place of the account's token. */
  private readonly resumeTokens = new Set<string>()
  /**
   * Counts over all clients, so no two pushes share a number; the first one gets 1000001.
   */
  private pushes = 0

  constructor(
    private readonly sessions: Sessions,
    private readonly control: Control,
  ) {}

  readonly connect = (socket: WebSocket) => {
    // Belongs to this socket alone and stays undefined until a login succeeds.
    let client: Client | undefined
    socket.on('close', () => client && this.clients.delete(client))
    const receive = async (data: Buffer) => {
      const frame = centreFrames.decode(data)
      const reply = <Name extends CentreCmd>(cmd: Name, payload?: Partial<FramePayload<Name>>) =>
        socket.send(centreFrames.encode(cmd, frame.seq, payload))

      // Comes before everything else, so that even a PING or a login can be made to fail.
      if (await this.isSpoiled(frame.cmd, socket)) return
      if (frame.cmd === 'PING') return reply('PONG')
      if (frame.cmd === 'CONNECT') {
        const { data: auth, ...login } = frame.payload
        // Recorded before the tokens are checked, so refused logins show up as well.
        this.control.record({ endpoint: 'CONNECT', body: { ...login, data: bytesToRecord(auth), will: undefined } })
        const answer = this.signIn(login)
        if (answer.code === 0) {
          client = { socket, appid: login.appid, uid: login.uid, platform: login.platform }
          // Done before the new client is added; otherwise it would get the notice about itself.
          this.kickOthers(client)
          this.clients.add(client)
        }
        return reply('CONNECTACK', { ...answer, traceid: login.traceid, appid: login.appid, uid: login.uid })
      }
      // Before a login only PING and CONNECT are answered. Anything else closes the socket.
      if (!client) return socket.close()
      // The promise is returned so that a failure in it, such as a record that can't be decoded,
      // also reaches the `catch` below.
      if (frame.cmd === 'CALL') return this.answerCall(frame.payload, client, (ack) => reply('CALLACK', ack))
      if (frame.cmd === 'PUSH') {
        const { traceid, topic } = frame.payload
        return reply('PUSHACK', { traceid, topic })
      }
      if (frame.cmd === 'DISCONNECT') {
        reply('DISCONNECTACK', { traceid: frame.payload.traceid })
        socket.close()
      }
    }
    // Whoever sends what nobody can read loses the link.
    socket.on('message', (data: Buffer) => receive(data).catch(() => socket.terminate()))
  }

  /** Pushes anything to every session of a user. Commands name their `method` beside their fields. */
  push({ uid, topic, payload, ack = false }: { uid: string; topic: string; payload: any; ack?: boolean }) {
    // Encoded once, before looking for receivers, so an unreadable command fails even if the user
    // is away.
    const data = topic === RtmqTopic.imCmd ? commandFromText(payload) : recordToBytes(payload)
    const receivers = [...this.clients].filter((client) => client.uid === uid)
    for (const client of receivers) this.send(client, topic, data, ack)
    return receivers.length
  }

  /**
   * The clients aren't removed here; the close handler of each socket does that.
   */
  dropLinks(uid: string) {
    for (const client of this.clients) if (client.uid === uid) client.socket.terminate()
  }

  /** True when the link breaks or carries something unreadable instead of an answer. */
  private async isSpoiled(endpoint: ClientCmd, socket: WebSocket) {
    // Looks under the name of the frame, such as CALL. Replies planned for a method inside a call
    // are taken in `answerCall`. A drop wins over a text, and a plan with neither is passed over.
    const planned = await this.control.take(endpoint)
    if (planned?.drop) socket.terminate()
    else if (planned?.text !== undefined) socket.send(textToBytes(planned.text))
    else return false
    return true
  }

  /**
   * Either of the two tokens is enough. Each success gives out a further resume token, while the
   * earlier ones remain valid.
   */
  private signIn({ pwd, signsure }: { pwd: string; signsure: string }) {
    if (!this.sessions.isLive(pwd) && !this.resumeTokens.has(signsure)) {
      return { code: refused, message: 'token is not valid', data: recordToBytes({}) }
    }
    const token = randomUUID()
    this.resumeTokens.add(token)
    return { code: 0, token, data: recordToBytes({}) }
  }

  /**
   * Only tells the older links on the same platform. They stay open and go on receiving pushes
   * until they close.
   */
  private kickOthers({ uid, platform }: Client) {
    const notice = { notify_id: kicked, notify_data: { platform } }
    for (const other of this.clients) {
      if (other.uid === uid && other.platform === platform) this.send(other, RtmqTopic.imData, imData('notify', notice))
    }
  }

  private send({ socket }: Client, topic: string, data: Uint8Array, ack = false) {
    // Numbers of our own pushes stay clear of those that clients count for their requests.
    const seq = 1_000_000 + ++this.pushes
    socket.send(centreFrames.encode('PUSH', seq, { traceid: randomUUID(), topic, ack, data }))
  }

  private async answerCall(
    { traceid, topic, data }: ReceivedFrame<'CALL'>['payload'],
    client: Client,
    reply: (ack: Partial<FramePayload<'CALLACK'>>) => void,
  ) {
    const isCommand = topic === RtmqTopic.imCmd
    // Both kinds yield a method and its fields, so that recording and planned replies work alike
    // for them.
    const { method, data: record } = isCommand ? centreCommands.decode(data) : (bytesToRecord(data) as any)
    this.control.record({ endpoint: method, body: isCommand ? { ...record, msg: textOf(record.msg) } : record })

    const planned = await this.control.take(method)
    if (planned?.drop) return client.socket.terminate()
    // A planned reply takes the place of the real work: a chat answered this way is neither stored
    // nor delivered.
    if (planned) {
      const answer = imData(method, planned.data ?? {})
      return reply({ traceid, topic, data: answer, code: Number(planned.code ?? 0), message: planned.message })
    }

    // An unknown chat method is answered with an empty record, an unknown command with nothing at
    // all. `Object.hasOwn` keeps a method named like an inherited property, such as `toString`,
    // from being called.
    const answer = isCommand
      ? this.answerCommand(method, record, client, traceid)
      : imData(method, Object.hasOwn(this.imDataMethods, method) ? this.imDataMethods[method](record, client) : {})
    if (answer) reply({ traceid, topic, data: answer })
  }

  private readonly imDataMethods: Record<string, ImDataMethod> = {
    getActiveConvList: (_, { uid }) => ({ conv_list: this.conversations.of(uid) }),
    syncMessage: ({ target_type, target_id, sync_seq, size }, { uid }) => {
      const { messages: msgs, unread } = this.conversations.page(uid, target_type, String(target_id), sync_seq, size)
      return { msgs, unread }
    },
    // `uid` in the request is the other party, not the caller, hence the new name. The caller
    // comes from `client`.
    pullSingleMessage: ({ uid: peer, ...from }, client) => ({
      uid: peer,
      ...this.pull('singleChat', peer, from, client),
    }),
    pullGroupMessage: ({ gid, ...from }, client) => ({ gid, ...this.pull('groupChat', gid, from, client) }),
    pullRoomMessage: ({ roomid, ...from }, client) => ({ roomid, ...this.pull('roomChat', roomid, from, client) }),
    pullHisRoomMessage: ({ roomid, ...from }, client) => ({ code: 0, ...this.pull('roomChat', roomid, from, client) }),
    pullMustArriveNotify: () => ({ notify: [], unread: 0 }),
    singleChat: (message, client) => this.chat('singleChat', message, client),
    groupChat: (message, client) => this.chat('groupChat', message, client),
    roomChat: (message, client) => this.chat('roomChat', message, client),
  }

  /**
   * Does the same as `syncMessage` with other field names. Here too a size of 0 marks everything
   * up to `seq_id` as read. The target may arrive as a number, but conversations are keyed by
   * text.
   */
  private pull(
    kind: keyof typeof targetTypes,
    target: string | number,
    { seq_id, size }: { seq_id: number; size: number },
    { uid }: Client,
  ) {
    const { messages: data, unread } = this.conversations.page(uid, targetTypes[kind], String(target), seq_id, size)
    return { data, unread }
  }

  /** Everybody who is connected belongs to every group and room. */
  private chat(kind: keyof typeof targetTypes, record: any, sender: Client) {
    // Stored first, so that the pushed message carries its number and somebody who is away finds
    // it later.
    const message = this.conversations.add(sender.uid, targetTypes[kind], record)
    for (const client of this.clients) {
      // A single chat goes to each link of the addressed user. In groups and rooms the sender's
      // own other links get the message too.
      const isMeant = kind === 'singleChat' ? client.uid === String(record.target_id) : true
      if (client !== sender && isMeant) this.send(client, RtmqTopic.imData, imData(kind, message))
    }
    return { seq_id: message.seq_id }
  }

  private answerCommand(method: string, record: any, client: Client, traceId: string) {
    const from = { fromAppid: client.appid, fromUid: client.uid, fromPlatform: client.platform }
    const clients = [...this.clients]
    switch (method) {
      case 'singleCmd': {
        const { toUid, toPlatform, msg } = record as { toUid: string[]; toPlatform: number[]; msg: Uint8Array }
        const command = centreCommands.encode('singleCmdData', { ...from, msg, msgid: randomUUID() })
        // Each user is paired with each platform: two users and two platforms make four pairs.
        const addressed = toUid.flatMap((uid) => toPlatform.map((platform) => ({ uid, platform })))
        // The filter also does the sending. A pair is kept as offline if no link matched it, and
        // one with several links has the command sent to each.
        const offlineUidInfos = addressed.filter(({ uid, platform }) => {
          const receivers = clients.filter((one) => one.uid === uid && one.platform === platform)
          for (const receiver of receivers) this.send(receiver, RtmqTopic.imCmd, command)
          return receivers.length === 0
        })
        return centreCommands.encode('singleCmdRsp', { traceId, offlineUidInfos })
      }
      case 'roomCmd': {
        // Nothing is taken out of the list, so its length gives the next free number.
        const seqid = this.roomCommands.length + 1
        const command = { ...from, roomid: record.roomid, msg: record.msg, seqid, time: Date.now() }
        this.roomCommands.push(command)
        // Goes to everybody else whatever their room; `roomid` in the command tells them which one
        // is meant.
        for (const other of clients) {
          if (other !== client) this.send(other, RtmqTopic.imCmd, centreCommands.encode('roomCmdData', command))
        }
        return centreCommands.encode('roomCmdRsp', { traceId, seqid })
      }
      case 'pullHisRoomCmd':
        return centreCommands.encode('pullHisRoomCmdRsp', { traceId, datas: this.commandsAfter(record).datas })
      case 'pullRoomReq':
        return centreCommands.encode('pullRoomRsp', this.commandsAfter(record))
      case 'pullSingleReq':
        // Single commands only reach those who are connected.
        return centreCommands.encode('pullSingleRsp', {})
      // Makes `answerCall` send no CALLACK.
      default:
        return undefined
    }
  }

  /**
   * If a room has commands 1, 3 and 4, asking after 0 with size 2 gives 1 and 3 and leaves one
   * unread.
   */
  private commandsAfter({ roomid, seqid, size }: { roomid: number; seqid: number; size: number }) {
    const newer = this.roomCommands.filter((command) => command.roomid === roomid && command.seqid > seqid)
    return { datas: newer.slice(0, size), unread: Math.max(0, newer.length - size) }
  }
}

const imData = (method: string, data: unknown) => recordToBytes({ method, time: Date.now(), data })

/**
 * A command without a message stays without one in the record.
 */
const textOf = (bytes?: Uint8Array) => bytes && Buffer.from(bytes).toString()

/**
 * Text is sent as it stands and anything else as JSON. A missing `msg` stays undefined, since
 * `JSON.stringify` gives undefined for it. `method` picks the kind of command to encode.
 */
function commandFromText({ method, msg, ...fields }: any) {
  const text = typeof msg === 'string' ? msg : JSON.stringify(msg)
  return centreCommands.encode(method, { ...fields, msg: text === undefined ? undefined : textToBytes(text) })
}
