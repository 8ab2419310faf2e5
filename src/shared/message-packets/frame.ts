import { taggedRecord } from './taggedCodec'

export const RtmqCmd = {
  CONNECT: 1,
  CONNECTACK: 2,
  DISCONNECT: 3,
  DISCONNECTACK: 4,
  UPDATE: 5,
  UPDATEACK: 6,
  BIND: 7,
  BINDACK: 8,
  UNBIND: 9,
  UNBINDACK: 10,
  PING: 11,
  PONG: 12,
  PUSH: 13,
  PUSHACK: 14,
  CALL: 15,
  CALLACK: 16,
} as const
export type RtmqCmdName = keyof typeof RtmqCmd

export const RtmqTopic = {
  imData: 'im/data',
  imCmd: 'im/cmd',
  pushData: 'push/data',
  rtcData: 'rtc/data',
} as const

/** Platforms that the centre names; it knows further numbers. */
export const ImPlatform = { Unknow: 0, Win: 1, Android: 2, iOS: 3, Web: 4, DravoOS: 5, Mac: 6, Linux: 7 } as const

/** One frame is one binary WebSocket message. A reply carries the `seq` of the frame it answers. */
export const RtmqFrame = taggedRecord({ cmd: 'int', seq: 'int', data: 'bytes' })

const nothing = taggedRecord({})
const answer = { code: 'int', message: 'text' } as const
const identity = { traceid: 'text', appid: 'text', cid: 'text', uid: 'text' } as const

/** The record inside a frame, by the frame's command. */
export const framePayloads = {
  CONNECT: taggedRecord({
    ...identity,
    /** Password or login token. */
    pwd: 'text',
    data: 'bytes',
    will: 'bytes',
    /** On an automatic reconnect the token of the last accepted login, else empty. */
    signsure: 'text',
    version: 'text',
    platform: 'int',
    /** Seconds. */
    heartbeat: 'int',
  }),
  CONNECTACK: taggedRecord({ ...identity, token: 'text', data: 'bytes', ...answer }),
  DISCONNECT: taggedRecord({ traceid: 'text', will: 'bytes' }),
  DISCONNECTACK: taggedRecord({ traceid: 'text', ...answer }),
  UPDATE: nothing,
  UPDATEACK: nothing,
  BIND: nothing,
  BINDACK: taggedRecord({ ...identity, data: 'bytes', ...answer }),
  UNBIND: nothing,
  UNBINDACK: taggedRecord({ ...identity, ...answer }),
  PING: nothing,
  PONG: nothing,
  /** With `ack` the receiver answers by PUSHACK. */
  PUSH: taggedRecord({ traceid: 'text', topic: 'text', ack: 'boolean', data: 'bytes' }),
  PUSHACK: taggedRecord({ traceid: 'text', topic: 'text', extend: 'bytes', ...answer }),
  CALL: taggedRecord({ traceid: 'text', topic: 'text', data: 'bytes' }),
  CALLACK: taggedRecord({ traceid: 'text', topic: 'text', data: 'bytes', extend: 'bytes', ...answer }),
}
type Payloads = typeof framePayloads
export type FramePayload<Name extends RtmqCmdName> = ReturnType<Payloads[Name]['Decode']>

export type ReceivedFrame<Names extends RtmqCmdName = RtmqCmdName> = {
  [Name in Names]: { cmd: Name; seq: number; payload: FramePayload<Name> }
}[Names]

/** Frames that one side may send; the other side may receive exactly these. */
const sentByClient = ['CONNECT', 'DISCONNECT', 'PING', 'PUSH', 'PUSHACK', 'CALL'] as const
const sentByCentre = [
  'CONNECTACK',
  'DISCONNECTACK',
  'UPDATEACK',
  'BINDACK',
  'UNBINDACK',
  'PONG',
  'PUSH',
  'PUSHACK',
  'CALLACK',
] as const
export type ClientCmd = (typeof sentByClient)[number]
export type CentreCmd = (typeof sentByCentre)[number]

function frameSide<Sent extends RtmqCmdName, Received extends RtmqCmdName>(
  sent: readonly Sent[],
  received: readonly Received[],
) {
  const names = new Map(received.map((name) => [RtmqCmd[name] as number, name]))
  return {
    encode<Name extends Sent>(cmd: Name, seq: number, payload: Partial<FramePayload<Name>> = {}) {
      if (!sent.includes(cmd)) throw new Error('[MsSDK]type is incorrect.')
      const data = (framePayloads[cmd] as Payloads['CALL']).Encode(payload)
      return RtmqFrame.Encode({ cmd: RtmqCmd[cmd], seq, data })
    },
    decode(bytes: Uint8Array): ReceivedFrame<Received> {
      const { cmd, seq, data } = RtmqFrame.Decode(bytes)
      const name = names.get(cmd)
      if (!name) throw new Error('[MsSDK]cmd code is not match')
      return { cmd: name, seq, payload: framePayloads[name].Decode(data) } as ReceivedFrame<Received>
    },
  }
}

/** What a client of the message centre sends and receives. */
export const clientFrames = frameSide(sentByClient, sentByCentre)
/** The same road from the other end. */
export const centreFrames = frameSide(sentByCentre, sentByClient)
