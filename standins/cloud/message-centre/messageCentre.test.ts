/*
 * Tests the message centre from outside, over real WebSocket links to a cloud that is started
 * afresh for each test. `open` wraps a socket with helpers that number requests, collect frames
 * and wait for a given kind, and `signIn` builds on it to give a client that has its login answer.
 * The tests then let several such clients act on each other and look at what each one receives.
 */
import { once } from 'node:events'
import { afterEach, beforeEach, expect, test } from 'vitest'
import WebSocket from 'ws'
import {
  bytesToRecord,
  bytesToText,
  type ClientCmd,
  clientCommands,
  clientFrames,
  type FramePayload,
  type ReceivedFrame,
  recordToBytes,
  textToBytes,
} from '../../../src/shared/message-packets'
import { type RunningStandIn, startStandIn } from '../../testing'
import { createCloud } from '../cloud'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
})
afterEach(() => cloud.close())

async function open() {
  const socket = new WebSocket(`${cloud.url}/im`)
  const received: ReceivedFrame[] = []
  socket.on('message', (data: Buffer) => received.push(clientFrames.decode(data)))
  await once(socket, 'open')
  let seq = 0
  // Waits for the first frame of this kind and takes it out of `received`. Frames of other kinds
  // stay there, so a test can ask for them later or in another order.
  const next = async (cmd: string) => {
    await expect.poll(() => received.some((frame) => frame.cmd === cmd)).toBe(true)
    return received.splice(
      received.findIndex((frame) => frame.cmd === cmd),
      1,
    )[0] as any
  }
  return {
    socket,
    received,
    next,
    send: <Name extends ClientCmd>(cmd: Name, payload?: Partial<FramePayload<Name>>) => {
      socket.send(clientFrames.encode(cmd, ++seq, payload))
      return seq
    },
    // Uses `this.send`, which still works on the copy that `signIn` makes, because the spread
    // carries `send` along and both share one `seq`. The answer must bear the number of the
    // request.
    async call(method: string, data: object) {
      const asked = this.send('CALL', { topic: 'im/data', data: recordToBytes({ method, time: 1, data }) })
      const { seq: answered, payload } = await next('CALLACK')
      expect(answered).toBe(asked)
      return (bytesToRecord(payload.data) as any).data
    },
  }
}

/**
 * Doesn't expect success: a refused login also gets a CONNECTACK, and the test reads the code from
 * `answer`.
 */
async function signIn(uid: string, platform: number, login = { pwd: 'tok-1', signsure: '' }) {
  const client = await open()
  client.send('CONNECT', { uid, platform, ...login, data: recordToBytes({}) })
  return { ...client, answer: (await client.next('CONNECTACK')).payload }
}

test('a command reaches the named platforms only, and the sender hears who was missing', async () => {
  const computer = await signIn('u-1', 12)
  const phone = await signIn('u-1', 2)
  const tablet = await signIn('u-1', 9)
  const msg = textToBytes('{"id":902}')
  // Of the user's platforms 12, 2 and 9 only 2 is named, so the phone gets the command. Nobody is
  // on 3, so that pair comes back as offline.
  const command = clientCommands.encode('singleCmd', { toUid: ['u-1'], toPlatform: [2, 3], msg })
  computer.send('CALL', { topic: 'im/cmd', data: command })

  const { data } = clientCommands.decode((await computer.next('CALLACK')).payload.data) as any
  expect(data.offlineUidInfos).toEqual([{ uid: 'u-1', platform: 3 }])
  const pushed = clientCommands.decode((await phone.next('PUSH')).payload.data) as any
  expect([pushed.method, bytesToText(pushed.data.msg)]).toEqual(['singleCmdData', '{"id":902}'])
  // The tablet's CONNECTACK was already taken out by `signIn`, so an empty list means that nothing
  // was pushed to it.
  expect(tablet.received).toEqual([])
})

test('a login needs a live token, or the one that the last login gave', async () => {
  const first = await signIn('u-1', 12)
  expect(first.answer.code).toBe(0)
  expect((await signIn('u-2', 12, { pwd: 'wrong', signsure: '' })).answer.code).toBe(401)

  // The listener is set before the drop is requested; otherwise the close could come before
  // anybody waits for it.
  const closed = once(first.socket, 'close')
  await cloud.post('/control/im', { uid: 'u-1', drop: true })
  await closed
  // The token from the first login outlives its link, which is gone by now.
  expect((await signIn('u-1', 12, { pwd: '', signsure: first.answer.token })).answer.code).toBe(0)
})

test('a second login on the same platform tells the first one', async () => {
  const first = await signIn('u-1', 12)
  await signIn('u-1', 12)
  const notice = bytesToRecord((await first.next('PUSH')).payload.data)
  expect(notice).toMatchObject({ method: 'notify', data: { notify_id: 2, notify_data: { platform: 12 } } })
})

test('chats are delivered, kept for who was away, and read once acknowledged', async () => {
  const sender = await signIn('u-1', 12)
  const target = { target_id: 'u-2', msg_type: 1 }
  // One call after the other, so that the messages get the numbers 1, 2 and 3 in this order.
  for (const text of ['one', 'two', 'three']) await sender.call('singleChat', { ...target, msg_body: { text } })

  const receiver = await signIn('u-2', 2)
  const conversation = { target_type: 1, target_id: 'u-1' }
  expect((await receiver.call('getActiveConvList', {})).conv_list).toEqual([
    { ...conversation, ack_seq: 0, last_seq: 3 },
  ])
  // Two of the three messages fit the page, which leaves one unread. Fetching them doesn't move
  // `ack_seq`; the next call with size 0 does.
  const { msgs, unread } = await receiver.call('syncMessage', { ...conversation, sync_seq: 0, size: 2 })
  expect([msgs.map((message: any) => message.msg_body.text), unread]).toEqual([['one', 'two'], 1])
  await receiver.call('syncMessage', { ...conversation, sync_seq: 3, size: 0 })
  expect((await receiver.call('getActiveConvList', {})).conv_list[0].ack_seq).toBe(3)

  await sender.call('singleChat', { ...target, msg_body: { text: 'four' } })
  const push = bytesToRecord((await receiver.next('PUSH')).payload.data)
  expect(push).toMatchObject({ method: 'singleChat', data: { from_id: 'u-1', seq_id: 4, msg_body: { text: 'four' } } })
})

test('the link answers pings and ends after a farewell', async () => {
  const client = await signIn('u-1', 12)
  client.send('PING')
  await client.next('PONG')
  client.send('DISCONNECT')
  // Waiting for the close begins before the DISCONNECTACK is read, since the close follows right
  // behind it.
  const closed = once(client.socket, 'close')
  await client.next('DISCONNECTACK')
  await closed
})
