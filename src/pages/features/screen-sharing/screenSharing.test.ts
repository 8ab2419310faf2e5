/*
 * Drives createScreenSharing through a real ImClient and a local cloud, while windows, messages
 * and the broadcast are fakes. Commands of the phone are posted to the cloud and come in over the
 * client; what the window would say goes straight to the registered handlers. The fakes write into
 * one list, happened, so the tests can check the order across windows, questions and broadcast.
 * What the phone hears is read from the cloud's log.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { MsSDK } from '@pages/message-centre'
import { testLink } from '@pages/message-centre/testing/testLink'
import { deferred } from '@shell/deferred'
import { createCloud } from '../../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../../standins/testing'
import { createScreenSharing, type ScreenSharingTools } from './createScreenSharing'
import { ImClient } from './ImClient'
import { ScreenSharingChannelEvent } from './screenSharingMessages'

let cloud: RunningStandIn
let client: ImClient
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  client = new ImClient(new MsSDK(testLink))
})
afterEach(async () => {
  client.logout()
  await cloud.close()
})

const offer = { iceServers: [], offer: 'v=0' }

/**
 * Shorter than the 300 ms that createScreenSharing waits before it opens the next window, so the
 * old window's close event comes before the new one listens.
 */
const closesWithinMs = 50

/** A signed-in teacher, and a phone to send commands from. `happened` has what the class and the teacher notice. */
async function openSharing({ isBroadcasting = false, agreement = Promise.resolve(true) } = {}) {
  const happened: string[] = []
  // Stays undefined for a broadcast started for the phone, which endBroadcast then takes for its
  // own.
  let runningSince: number | undefined
  const handlers = new Map<string, (sender: unknown, ...args: any[]) => unknown>()
  let handleClose = () => {}
  const closeWindow = () => {
    happened.push('close')
    // Looks the listener up when the time is over, not when the closing begins: a window opened
    // too early would get the close event of the one before.
    setTimeout(() => handleClose(), closesWithinMs)
  }
  const sharing = createScreenSharing({
    client,
    centre: { host: cloud.url.replace('http', 'ws') + '/im', appid: 'demo', appSecret: 's' },
    store: {
      get: () => ({
        userInfo: { userId: 'u-1', token: 'tok-1' },
        device: { deviceId: 'computer', serviceVersion: '1' },
        isTeaching: () => true,
      }),
    },
    windows: {
      // With a state the line shows that state, otherwise the key, as in 'show main'.
      show: (key: string, state?: object) => happened.push(`show ${state ? JSON.stringify(state) : key}`),
      close: closeWindow,
      // isRunning is false throughout, so the time since the last end alone decides whether a
      // start has to wait.
      get: () => ({
        hide: () => {},
        isRunning: () => false,
        once: (_event: string, listener: () => void) => (handleClose = listener),
      }),
    },
    messages: {
      // Handlers and listeners share one map, so tell reaches both kinds by name.
      handle: (name: string, handler: () => unknown) => handlers.set(name, handler),
      on: (name: string, handler: () => unknown) => handlers.set(name, handler),
      send: (name: string, body: object) => happened.push(`${name} ${JSON.stringify(body)}`),
    },
    broadcast: {
      isRunning: async () => isBroadcasting,
      runningSince: () => runningSince,
      async mayStart() {
        // Noted when the teacher is asked, not when the broadcast starts; a refused one leaves
        // this line too.
        happened.push('broadcast')
        return agreement
      },
      start: async () => void (isBroadcasting = true),
      withdrawQuestion: async () => happened.push('withdraw question'),
      end: async () => (happened.push('end broadcast'), (isBroadcasting = false)),
    },
    getComputerName: async () => 'room-1',
    logger: { info: () => {}, error: () => {} },
  } as unknown as ScreenSharingTools)
  // Resolves once the client is connected, so the commands that follow find it at the cloud.
  await sharing.login()

  // The defaults name the teacher and computer from the store above; with another deviceId or
  // fromUid the command is ignored.
  const send = (id: number | string, body: object = {}, { deviceId = 'computer', fromUid = 'u-1' } = {}) => {
    const payload = { method: 'singleCmdData', fromAppid: 'phone', fromUid, fromPlatform: 2 }
    const msg = { action: 'Mobile_Message', content: { id, deviceId, body } }
    return cloud.post('/control/im', { uid: 'u-1', topic: 'im/cmd', payload: { ...payload, msg } })
  }
  const heardByPhone = async () =>
    (await cloud.log('singleCmd')).map(({ body }: any) => JSON.parse(body.msg).content as { id: number; body: object })
  const tell = (name: string, ...args: unknown[]) => handlers.get(name)!({}, ...args)
  // One millisecond ahead, because endBroadcast still counts an equal time as its own.
  const beginOtherBroadcast = () => (runningSince = Date.now() + 1)
  return { happened, send, heardByPhone, tell, closeWindow, beginOtherBroadcast }
}

const shown = `show ${JSON.stringify({ iceServer: offer })}`

test('a phone that shares gets an answer, and the class sees its screen until it ends', async () => {
  const { happened, send, heardByPhone, tell } = await openSharing()
  await send(902)
  await expect.poll(heardByPhone).toMatchObject([{ id: 903, body: { clientName: 'room-1', protocol: 22 } }])

  // The id comes as text here and as a number elsewhere; receive converts both.
  await send('711', offer)
  // The window hasn't answered yet, so this is held back and missing from the list until
  // answerInvite.
  await send(713, { candidates: ['early'] })
  await expect.poll(() => happened).toEqual([shown, 'broadcast'])
  tell(ScreenSharingChannelEvent.answerInvite, { answer: 'sdp' })
  // pop also takes the line out, which is why the list at the end lacks it.
  expect(happened.pop(), 'once the window can hear it').toContain('{"candidates":["early"]}')
  await expect.poll(heardByPhone).toMatchObject([{ id: 903 }, { id: 712, body: { answer: 'sdp' } }])

  await send(721, { orientation: 4 })
  await send(715)
  const turned = `${ScreenSharingChannelEvent.notifyOrientationChange} {"orientation":4}`
  await expect.poll(() => happened).toEqual([shown, 'broadcast', turned, 'close', 'end broadcast'])
})

// startBroadcast finds one running and notes no time of its own, so endBroadcast has nothing to
// end.
test('a broadcast that ran before the phone came goes on after it', async () => {
  const { happened, send } = await openSharing({ isBroadcasting: true })
  await send(711, offer)
  await send(703)
  await expect.poll(() => happened).toEqual([shown, 'close'])
})

test('a broadcast that the teacher began after the one for the phone goes on after it', async () => {
  const { happened, send, beginOtherBroadcast } = await openSharing()
  await send(711, offer)
  // The other broadcast must begin after the phone's has been noted, or its start wouldn't be the
  // later one.
  await vi.waitUntil(() => happened.includes('broadcast'))
  beginOtherBroadcast()
  await send(715)
  await expect.poll(() => happened).toEqual([shown, 'broadcast', 'close'])
})

test('a phone that starts again gets a new window', async () => {
  const { happened, send, heardByPhone } = await openSharing({ isBroadcasting: true })
  await send(711, offer)
  await send(711, offer)
  await expect.poll(() => happened).toEqual([shown, 'close', shown])
  // The window was closed by the host, not by the teacher, so its close event sends the phone no
  // farewell.
  expect(await heardByPhone()).toEqual([])
})

test('a phone that ends and starts again at once is shown again', async () => {
  const { happened, send, heardByPhone } = await openSharing({ isBroadcasting: true })
  await send(711, offer)
  await send(715)
  await send(711, offer)
  await expect.poll(() => happened).toEqual([shown, 'close', shown])
  // Leaves time for a late close event, which would end the new sharing and send the phone a
  // farewell.
  await new Promise((resolve) => setTimeout(resolve, 2 * closesWithinMs))
  expect(await heardByPhone()).toEqual([])
})

test('the phone hears once that the teacher has ended it', async () => {
  const { happened, send, heardByPhone, tell, closeWindow } = await openSharing()
  await send(711, offer)
  await vi.waitUntil(() => happened.includes('broadcast'))
  tell(ScreenSharingChannelEvent.bye)
  // The close event finds no sharing any more, so it adds no second farewell.
  closeWindow()
  await expect.poll(heardByPhone).toMatchObject([{ id: 716 }])

  // The farewell is still unanswered, so nothing was closed by endSharing and the new sharing
  // opens without a wait. This time the close event alone says goodbye.
  await send(711, offer)
  await vi.waitUntil(() => happened.filter((line) => line === shown).length === 2)
  closeWindow()
  await expect.poll(heardByPhone).toMatchObject([{ id: 716 }, { id: 716 }])
})

test('the broadcast for a phone ends without its answer', async () => {
  const { happened, send, tell } = await openSharing()
  await send(711, offer)
  await vi.waitUntil(() => happened.includes('broadcast'))
  // Only now, since waitUntil needs real timers, but before bye, which sets the timer of the
  // farewell.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  tell(ScreenSharingChannelEvent.bye)
  expect(happened).not.toContain('end broadcast')
  vi.advanceTimersByTime(5000)
  // Needs no waiting: endSharing reaches broadcast.end in the same turn in which the timer fires.
  expect(happened).toContain('end broadcast')
})

/** A phone shares, and the teacher is being asked whether the broadcast for it may start. */
async function askForPhone() {
  // Pending until the test calls agree, which keeps the question open as long as it needs.
  const { promise: agreement, resolve: agree } = deferred<boolean>()
  const opened = await openSharing({ agreement })
  await opened.send(711, offer)
  await vi.waitUntil(() => opened.happened.includes('broadcast'))
  return { ...opened, agree }
}

test('a broadcast that starts only after the phone has given up ends again', async () => {
  const { happened, send, tell, agree } = await askForPhone()
  // Asked while the question is open, so it brings the main window forward and waits.
  const mayShow = tell(ScreenSharingChannelEvent.mayShow)
  await send(715)
  await expect.poll(() => happened).toEqual([shown, 'broadcast', 'show main', 'close', 'withdraw question'])
  // The consent comes too late: the broadcast starts, finds neither a sharing nor a farewell, and
  // is ended at once.
  agree(true)
  expect(await mayShow, 'its window would open again').toBe(false)
  await expect.poll(() => happened.at(-1)).toBe('end broadcast')
})

test('the picture waits while the teacher is asked, and a refusal holds for the whole sharing', async () => {
  const { happened, tell, heardByPhone, agree } = await askForPhone()
  const mayShow = tell(ScreenSharingChannelEvent.mayShow)
  // Queues a second check of the broadcast behind the open question. After the refusal it finds
  // isBroadcastDeclined and doesn't ask again.
  tell(ScreenSharingChannelEvent.answerInvite, { answer: 'sdp' })
  // The round trip to the cloud gives mayShow time to win if it didn't wait.
  expect(await Promise.race([mayShow, heardByPhone().then(() => 'waits')])).toBe('waits')
  agree(false)
  // The refusal concerns the broadcast; the teacher still sees the phone's picture.
  expect(await mayShow).toBe(true)
  await heardByPhone()
  expect(happened).toEqual([shown, 'broadcast', 'show main'])
})

test('the question goes with a phone that is lost, and doesn’t come back', async () => {
  const { happened, tell, heardByPhone, agree } = await askForPhone()
  tell(ScreenSharingChannelEvent.answerInvite, { answer: 'sdp' })
  // Clears the sharing, so the check queued by answerInvite finds none and asks nothing.
  tell(ScreenSharingChannelEvent.bye)
  agree(false)
  await heardByPhone()
  expect(happened).toEqual([shown, 'broadcast', 'withdraw question'])
})

test('only the own phones share, and only with the computer that they name', async () => {
  const { happened, send } = await openSharing()
  await send(711, offer, { deviceId: 'other' })
  await send(711, offer, { fromUid: 'u-2' })
  // A valid command as the last one: once it has arrived, the two before it have had their turn
  // and left no trace.
  await send(721, { orientation: 1 })
  await expect.poll(() => happened).toHaveLength(1)
  expect(happened[0]).toContain('orientation')
})
