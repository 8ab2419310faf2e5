import { afterEach, beforeEach, expect, test } from 'vitest'
import { createCloud } from '../../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../../standins/testing'
import { SeqMapManager } from '../request/SeqMapManager'
import { testLink } from '../testing/testLink'
import { MsSDK, type MsSDKOptions } from './MsSDK'

let cloud: RunningStandIn
let clients: MsSDK[]
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  clients = []
  SeqMapManager.init()
})
afterEach(async () => {
  // Clients leave before the cloud closes. A client still signed in would take the closing for a
  // dropped link and plan to come back.
  for (const client of clients) client.logout({ timeout: 0 })
  await cloud.close()
})

/** A signed-in client and everything that it hears. */
async function signIn(options: MsSDKOptions = {}) {
  // Listeners are added before login(), so that nothing which follows the login is missed. The
  // options come last in init() and replace the defaults; two clients count as different users or
  // devices only if a test gives them another uid or platform.
  const client = new MsSDK(testLink)
  const heard = { connects: [] as string[], commands: [] as string[], messages: [] as any[], notices: [] as any[] }
  const host = cloud.url.replace('http', 'ws') + '/im'
  client.init({ appid: 'demo', uid: 'u-1', token: 'tok-1', platform: 12, host, maxMessageSize: 40960, ...options })
  client
    .onConnect(({ message }) => heard.connects.push(message))
    .onSingleCommandRecv(({ msg }) => heard.commands.push(msg))
    .onMessageRecv((message) => heard.messages.push(message))
    .onNoticeRecv((notice) => heard.notices.push(notice))
    .login()
  clients.push(client)
  // The test goes on only once the login is accepted; a request made earlier would find no open
  // link.
  await expect.poll(() => heard.connects).toHaveLength(1)
  return { client, heard }
}

const requests = async (method: string) => (await cloud.log(method)).map(({ body }) => body as any)

test('a command reaches the platform that it is meant for, and the sender hears who was missing', async () => {
  const computer = await signIn({ platform: 1 })
  const phone = await signIn({ platform: 2 })
  const other = await signIn({ platform: 12 })
  // Platform 3 is asked for but has no client, so it must be named in the reply, while platform 12
  // is signed in but wasn't asked for.
  const result = await new Promise<any>((onSuccess, onFail) =>
    computer.client.sendIMSingleCommand({
      data: { toUid: ['u-1'], toPlatform: [2, 3], msg: { id: 902 } },
      onSuccess,
      onFail,
    }),
  )
  expect(result).toMatchObject({ code: 0, offlineUidInfos: [{ uid: 'u-1', platform: 3 }] })
  await expect.poll(() => phone.heard.commands).toEqual(['{"id":902}'])
  // Checked after the phone has heard its command, when a misdirected one has had its chance to
  // arrive.
  expect(other.heard.commands).toEqual([])
})

test('a dropped link comes back after a second, with the token of the last login', async () => {
  const { client, heard } = await signIn()
  // Read before the drop, since the login that follows stores the token of its own answer.
  const { signsure } = client.netBase
  expect(signsure).not.toBe('')
  const droppedAt = Date.now()
  await cloud.post('/control/im', { uid: 'u-1', drop: true })
  await expect.poll(() => heard.connects).toEqual(['成功连接', '重新连接成功'])
  // The first attempt comes after 2 ** 0 = 1 second. The limit of 990 ms leaves some room for the
  // clocks.
  expect(Date.now() - droppedAt).toBeGreaterThanOrEqual(990)
  expect((await requests('CONNECT')).map((login) => login.signsure)).toEqual(['', signsure])
})

test('a long message to a room arrives as one', async () => {
  // The explicit undefined replaces the 40960 of signIn, so the client falls back on what it does
  // without a given size.
  const sender = await signIn({ maxMessageSize: undefined })
  const reader = await signIn({ uid: 'u-2' })
  // Each of these characters takes three bytes in UTF-8, which makes 12000 bytes of text.
  const text = '课'.repeat(4000)
  let replies = 0
  sender.client.sendRoomMessage({
    data: { target_id: '7', msg_type: 4, msg_body: { text } },
    onSuccess: () => replies++,
  })
  await expect.poll(() => reader.heard.messages.map(({ msg_body }) => msg_body)).toEqual([{ text }])
  // One call is answered twice although the reader hears a single message: onSuccess runs for each
  // part that was sent.
  await expect.poll(() => replies).toBe(2)
})

test('what was written to a user who was away is read at the next login', async () => {
  const { client } = await signIn()
  for (const text of ['one', 'two'])
    client.sendSingleMessage({ data: { target_id: 'u-2', msg_type: 1, msg_body: { text } } })
  await expect.poll(() => requests('singleChat')).toHaveLength(2)
  SeqMapManager.init() // The other user has a page of their own.

  const { heard } = await signIn({ uid: 'u-2' })
  await expect.poll(() => heard.messages.flat().map(({ msg_body }) => msg_body.text)).toEqual(['one', 'two'])
  await expect.poll(async () => (await requests('syncMessage')).at(-1)).toMatchObject({ size: 0, sync_seq: 2 })
})

test('a centre that announces messages but sends none is not asked for ever', async () => {
  const { client } = await signIn({ uid: 'u-2' })
  const nothingNew = { data: { data: [], msgs: [], notify: [], unread: 3 } }
  const methods = ['pullSingleMessage', 'pullRoomMessage', 'syncMessage', 'pullMustArriveNotify']
  // Ten prepared answers for each method are more than the two requests expected, so a client that
  // kept asking would show up in the counts.
  await cloud.set({ answers: Object.fromEntries(methods.map((method) => [method, Array(10).fill(nothingNew)])) })

  const push = (method: string, data: object) =>
    cloud.post('/control/im', { uid: 'u-2', topic: 'im/data', payload: { method, time: 1, data } })
  const missed = { single: [{ uid: 'u-1', seq_id: 5, size: 3 }], group: [] }
  await push('notify', { notify_id: 1, notify_data: missed })
  await push('pullMessageNotify', { target_type: 3, target_id: '7', size: 3 })
  await push('pullMessageNotify', { target_type: 1, target_id: 'u-3', size: 3 })
  await push('pullUnReadNotify', { size: 3 })
  const counts = async () => Promise.all(methods.map(async (method) => (await requests(method)).length))
  await expect.poll(counts).toEqual([2, 2, 2, 2])
  // Their answers come after those to the last of these, and after what the client would ask then.
  for (const text of ['one', 'two'])
    await new Promise<unknown>((onSuccess) =>
      client.sendSingleMessage({ data: { target_id: 'u-3', msg_type: 1, msg_body: { text } }, onSuccess }),
    )
  expect(await counts()).toEqual([2, 2, 2, 2])
})

test('a login elsewhere on the same platform ends this one', async () => {
  const first = await signIn()
  SeqMapManager.set('u-2', 9)
  await signIn()
  await expect.poll(() => first.client.getIsConnected()).toBe(false)
  expect(first.heard.notices).toMatchObject([{ notify_id: 2 }])
  expect(first.heard.connects).toHaveLength(1)
  // The number set before the second login is gone, so the sequence map was emptied along the way.
  expect(SeqMapManager.get('u-2')).toBe(0)
})

test('the history of a room is read page by page', async () => {
  const { client } = await signIn()
  const page = (...numbers: number[]) => ({ data: { code: 0, data: numbers.map((seq_id) => ({ seq_id })) } })
  // Each request names the last number received: 2 brings 3 and 4, 4 brings 5, and 5 brings the
  // empty page that ends the loop.
  await cloud.set({ answers: { pullHisRoomMessage: [page(3, 4), page(5), page()] } })
  const history = await new Promise<any>((onSuccess) =>
    client.pullHisRoomMessageLoop({ data: { roomid: 7, seq_id: 2 }, onSuccess }),
  )
  expect(history).toEqual({ code: 0, data: [3, 4, 5].map((seq_id) => ({ seq_id })) })
  const asked = { roomid: 7, order: true, msg_types: [1, 2, 3], size: 100 }
  expect(await requests('pullHisRoomMessage')).toEqual([2, 4, 5].map((seq_id) => ({ ...asked, seq_id })))
})

test('a client without a usable user id stays silent', () => {
  const client = new MsSDK(testLink)
  client.init({ appid: 'demo', uid: 'not valid', host: 'ws://127.0.0.1:1' })
  expect(client.isInit).toBe(false)
  expect(client.login().getIsConnected()).toBe(false)
  expect(client.createRoom({})).toBeUndefined()
  // A later init() without the other settings doesn't bring the client to life either.
  expect(client.init({ uid: 'u-1' })).toBeUndefined()
})
