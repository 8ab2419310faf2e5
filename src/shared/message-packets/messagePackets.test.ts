import { expect, test } from 'vitest'
import {
  centreCommands,
  centreFrames,
  clientCommands,
  clientFrames,
  PackReader,
  PackWriter,
  RtmqReader,
  RtmqWriter,
  textToBytes,
} from '.'
import { framePayloads } from './frame'

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex')
const bytes = (text: string) => new Uint8Array(Buffer.from(text.replaceAll(' ', ''), 'hex'))

test('frames have their exact bytes', () => {
  expect(hex(clientFrames.encode('PING', 5))).toBe('080b10051a00')
  const call = clientFrames.encode('CALL', 300, { traceid: 't', topic: 'im/data', data: bytes('01 02') })
  expect(hex(call)).toBe('080f10ac021a10' + '0a0174' + '1207696d2f64617461' + '1a020102')
})

test('an empty login still writes all its fields', () => {
  expect(hex(framePayloads.CONNECT.Encode({}))).toBe(
    '0a00120 01a00220 02a0032003a00420 04a00500 05800'.replaceAll(' ', ''),
  )
})

for (const [value, written] of [
  [127, '087f'],
  [128, '088001'],
  [2 ** 53, '088080808080808010'],
] as const) {
  test(`a number takes as many bytes as it needs: ${value}`, () => {
    const writer = new RtmqWriter()
    writer.WriteIntField(1, value)
    expect(hex(writer.getArrayBuffer())).toBe(written)
    expect(new RtmqReader(writer.getArrayBuffer()).ReadIntField(1)).toBe(value)
  })
}

test('absent fields have their defaults, a foreign one hides those after it', () => {
  const withoutExtend = bytes('0a0174 120178 1a0101 280a 320179')
  expect(framePayloads.CALLACK.Decode(withoutExtend)).toMatchObject({
    extend: new Uint8Array(),
    code: 10,
    message: 'y',
  })
  const withForeign = bytes('0a0174 7a0101 120178')
  expect(framePayloads.PUSH.Decode(withForeign)).toEqual({
    traceid: 't',
    topic: '',
    ack: false,
    data: new Uint8Array(),
  })
})

test('a login and its answer cross from one side to the other', () => {
  const login = { uid: 'u-1', pwd: 'tok', data: textToBytes('{}'), platform: 7, heartbeat: 30 }
  expect(centreFrames.decode(clientFrames.encode('CONNECT', 1, login))).toMatchObject({
    cmd: 'CONNECT',
    seq: 1,
    payload: login,
  })
  const answer = { code: 401, message: 'no', token: '' }
  expect(clientFrames.decode(centreFrames.encode('CONNECTACK', 1, answer))).toMatchObject({ payload: answer })
})

test('each side refuses what it must not send or receive', () => {
  expect(() => clientFrames.encode('BIND' as 'CALL', 1)).toThrow('[MsSDK]type is incorrect.')
  expect(() => clientFrames.decode(clientFrames.encode('PING', 1))).toThrow('[MsSDK]cmd code is not match')
  expect(() => clientCommands.encode('toString' as 'roomCmd', {})).toThrow('[MsSDK]method: toString is not match.')
  const foreign = new PackWriter()
  for (const text of ['other', '', '']) foreign.WriteStringField(text)
  foreign.WriteInt16Field(0)
  expect(() => clientCommands.decode(foreign.getArrayBuffer())).toThrow('[MsSDK]method other is not match.')
})

test('a message that ends inside a field is an error', () => {
  const frame = clientFrames.encode('CALL', 1, { data: bytes('010203') })
  expect(() => centreFrames.decode(frame.subarray(0, -1))).toThrow(RangeError)
})

test('a command to several receivers has its exact bytes and comes back whole', () => {
  const command = { toAppid: 'a', toUid: ['x', 'yz'], toPlatform: [2], msg: textToBytes('é'), ttl: -1 }
  const pack = clientCommands.encode('singleCmd', { ...command, flag: 1 })
  const inner = '010061 02000000 010078 0200797a 01000000 0200 0200c3a9 ffffffff'.replaceAll(' ', '')
  expect(hex(pack)).toBe('0900' + hex(textToBytes('singleCmd')) + '1c00' + inner + '0000' + '0100')
  expect(centreCommands.decode(pack)).toEqual({ method: 'singleCmd', data: command, extend: new Uint8Array(), flag: 1 })
})

test('lists of records and wide numbers survive', () => {
  const entry = {
    fromAppid: 'a',
    fromUid: 'u',
    fromPlatform: 12,
    msg: textToBytes('m'),
    roomid: 2 ** 40 + 5,
    seqid: 2 ** 32 - 1,
    time: 1.7e12,
  }
  const reply = { code: 0, message: '', traceId: 't', datas: [entry, entry] }
  expect(clientCommands.decode(centreCommands.encode('pullHisRoomCmdRsp', reply)).data).toEqual(reply)
  expect(new PackReader(bytes('ffffffff 00000000')).ReadInt64Field()).toBe(4294967295)
})

test('a command field beyond its limit is refused, not cut', () => {
  expect(() => clientCommands.encode('roomCmd', { msg: new Uint8Array(65536) })).toThrow('65535 bytes, not 65536')
})
