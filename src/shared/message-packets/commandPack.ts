/*
 * Turns commands into bytes and back, in two layers. The inner record, whose layout depends on the
 * method, is encoded first and then travels as `data` in an outer record that names the method.
 * One function builds both ends of the connection from the same two tables with their roles
 * swapped, so what one end encodes the other can decode.
 */
import { packRecord, type PackValue } from './packCodec'

/**
 * `method` has to be read first, since it alone tells which layout `data` has.
 */
const ImCommandPack = packRecord({ method: 'text16', data: 'bytes16', extend: 'bytes16', flag: 'u16' })

export const CommandFlag = {
  /** The receiver acknowledges with "recvCmdAck". */
  NEED_STATISTIC: 1,
  MUST_ARRIVE: 2,
} as const

/**
 * `as const` keeps the field kinds as literal types, from which `PackValue` derives the types of
 * the values.
 */
const sender = { fromAppid: 'text16', fromUid: 'text16', fromPlatform: 'u16', msg: 'bytes16' } as const
const singleCommand = { ...sender, msgid: 'text16', seqid: 'u64' } as const
/**
 * Used alone in `roomCmdData` and as a list entry in two pull responses, so a change here alters
 * all three.
 */
const roomCommand = { ...sender, roomid: 'u64', seqid: 'u64', time: 'u64' } as const
const answer = { code: 'i32', message: 'text16', traceId: 'text16' } as const

export type SingleCommand = PackValue<typeof singleCommand>
export type RoomCommand = PackValue<typeof roomCommand>

/** `msg` is UTF-8 text, JSON when the sender gave a record. */
export const requestRecords = {
  singleCmd: packRecord({
    toAppid: 'text16',
    toUid: { listOf: 'text16' },
    toPlatform: { listOf: 'u16' },
    msg: 'bytes16',
    ttl: 'i32',
  }),
  roomCmd: packRecord({ roomid: 'u64', msg: 'bytes16', ttl: 'i32' }),
  pullHisRoomCmd: packRecord({ roomid: 'u64', seqid: 'u64', size: 'i32' }),
  pullSingleReq: packRecord({ seqid: 'u64', size: 'i32' }),
  pullRoomReq: packRecord({ roomid: 'u64', seqid: 'u64', size: 'i32' }),
  recvCmdAck: packRecord({ method: 'text16' }),
}

export const responseRecords = {
  singleCmdRsp: packRecord({ ...answer, offlineUidInfos: { listOf: { uid: 'text16', platform: 'u16' } } }),
  roomCmdRsp: packRecord({ ...answer, seqid: 'u64' }),
  pullHisRoomCmdRsp: packRecord({ ...answer, datas: { listOf: roomCommand } }),
  singleCmdData: packRecord(singleCommand),
  roomCmdData: packRecord(roomCommand),
  singleNotify: packRecord({ size: 'i32' }),
  roomNotify: packRecord({ roomid: 'u64', size: 'i32' }),
  pullSingleRsp: packRecord({ datas: { listOf: singleCommand }, unread: 'i32' }),
  pullRoomRsp: packRecord({ datas: { listOf: roomCommand }, unread: 'i32' }),
}

/**
 * `any` lets codecs of different records share one table; `RecordOf` gets the exact type back from
 * `Decode`.
 */
interface Codec {
  Encode(record: any): Uint8Array
  Decode(bytes: Uint8Array): any
}
type Codecs = Record<string, Codec>
type RecordOf<C extends Codec> = ReturnType<C['Decode']>

/** What goes around every command. */
export interface CommandOptions {
  extend?: Uint8Array
  flag?: number
}

/**
 * A union with one member for each method, so that checking `method` also narrows `data`.
 */
export type ReceivedCommand<Records extends Codecs> = {
  [Method in keyof Records]: { method: Method; data: RecordOf<Records[Method]>; extend: Uint8Array; flag: number }
}[keyof Records]

function commandSide<Sent extends Codecs, Received extends Codecs>(sent: Sent, received: Received) {
  return {
    // Record fields and options share one object, so no sent record may have a field called
    // `extend` or `flag`. The `method` field of `recvCmdAck` doesn't clash, as the outer method is
    // a separate argument.
    encode<Method extends keyof Sent & string>(
      method: Method,
      record: Partial<RecordOf<Sent[Method]>> & CommandOptions,
    ) {
      if (!Object.hasOwn(sent, method)) throw new Error(`[MsSDK]method: ${method} is not match.`)
      const { extend, flag } = record
      return ImCommandPack.Encode({ method, data: sent[method].Encode(record), extend, flag })
    },
    decode(bytes: Uint8Array) {
      const { method, data, extend, flag } = ImCommandPack.Decode(bytes)
      // The name comes from the received bytes. `hasOwn` also refuses inherited names such as
      // "toString", and a client refuses "singleCmd", which only the centre receives.
      if (!Object.hasOwn(received, method)) throw new Error(`[MsSDK]method ${method} is not match.`)
      return { method, data: received[method].Decode(data), extend, flag } as ReceivedCommand<Received>
    },
  }
}

/** Commands as a client of the message centre sends and receives them. */
export const clientCommands = commandSide(requestRecords, responseRecords)
/** The same road from the other end. */
export const centreCommands = commandSide(responseRecords, requestRecords)
