import { clientOf } from '@pages/channels/createClient'
import { createMainChannel } from '@pages/channels/MainChannelClient'
import { MainPortConnection } from '@pages/channels/MainPortConnection'
import type { ChannelContract } from '@shared/channels/channelContract'
import type { Unsubscribe } from '@shared/exposed'
import { FakeShell } from '@shell/testing/FakeShell'
import type { FakeWindow } from '@shell/testing/FakeWindow'
import { describe, expect, test } from 'vitest'
import { WindowService } from '../windows'
import { serveChannel } from './channelRegistry'

interface BellCommands {
  ring(...args: unknown[]): Promise<unknown>
  constructorName(): Promise<string>
  onRing(tone: string, handler: (...event: unknown[]) => void): Unsubscribe
}

const bellContract: ChannelContract<BellCommands> = {
  name: 'test-bell',
  commands: { ring: 'invoke', constructorName: 'invoke', onRing: 'listen' },
}

class Bell {
  rung: unknown[][] = []
  answer: () => unknown = () => undefined
  readonly sinks = new Set<(...event: unknown[]) => void>()
  ended = 0

  constructor() {
    serveChannel(bellContract, this)
  }

  ring(...args: unknown[]) {
    this.rung.push(args)
    return this.answer()
  }

  constructorName = () => this.constructor.name

  onRing(_tone: string, sink: (...event: unknown[]) => void) {
    this.sinks.add(sink)
    return () => {
      this.ended++
      this.sinks.delete(sink)
    }
  }
}

/** A page whose scripts run, but which has not been handed its port. */
function newPage() {
  const connection = new MainPortConnection()
  const channel = createMainChannel(bellContract.name, connection)
  return {
    bell: clientOf(channel, bellContract),
    channel,
    connection,
    /** What the bridge does with the newest port that the desktop process sent. */
    takePort({ page }: FakeWindow) {
      const { port } = page.ports.at(-1)!
      const pagePort = {
        postMessage: (value: unknown) => port.postMessage(value),
        set onmessage(listen: (event: { data: unknown }) => void) {
          port.on('message', (data) => listen({ data }))
        },
      }
      connection.connect(pagePort as unknown as MessagePort)
    },
  }
}

async function openWindow() {
  const shell = new FakeShell()
  const native = (await new WindowService(shell).open('index.html', { key: 'test' })) as FakeWindow
  return { shell, native }
}

async function connectedPage() {
  const { native } = await openWindow()
  native.finishLoad()
  const page = newPage()
  page.takePort(native)
  return { native, ...page }
}

test('what a page asks before it has its port reaches the desktop process in order', async () => {
  const service = new Bell()
  const { native } = await openWindow()
  const page = newPage()
  service.answer = () => service.rung.length
  const answers = [page.bell.ring('a'), page.bell.ring(() => 'not copyable'), page.bell.ring('b'), page.bell.ring()]
  native.finishLoad()
  page.takePort(native)

  const outcomes = await Promise.allSettled(answers)
  expect(outcomes).toMatchObject([{ value: 1 }, { status: 'rejected' }, { value: 2 }, { value: 3 }])
  expect(service.rung).toEqual([['a'], ['b'], []])
})

describe('an invoke is always answered', () => {
  const prefix = (window: FakeWindow, channel: string) =>
    `[BwMainChannel]::[browserWindowId=${window.number}][channel=${channel}]`

  for (const [what, answer, expected] of [
    ['a text', () => Promise.reject('busy'), 'busy'],
    ['an error', () => Promise.reject(new Error('no clapper')), { message: 'no clapper' }],
    ['a bare value', () => Promise.reject(7), {}],
    ['a value that no port can copy', () => () => 0, { message: expect.stringContaining('could not be cloned') }],
  ] as const) {
    test(`with the failure when the service fails with ${what}`, async () => {
      const service = new Bell()
      service.answer = answer
      const { bell } = await connectedPage()
      await expect(bell.ring()).rejects.toEqual(expected)
    })
  }

  test('with a fixed text for a command that the channel does not list', async () => {
    new Bell()
    const { channel, native } = await connectedPage()
    for (const command of ['crack', 'constructor', 'rung']) {
      await expect(channel.invoke(command)).rejects.toEqual({
        message: `${prefix(native, 'test-bell')}(:没有找到 ${command} 方法)`,
      })
    }
  })

  test('with a fixed text for a channel that nothing serves', async () => {
    const { connection, native } = await connectedPage()
    await expect(createMainChannel('panel', connection).invoke('getAll')).rejects.toEqual({
      message: `${prefix(native, 'panel')}(没有注册controller, 请用registerController注册)`,
    })
  })
})

test('each subscription hears events with all their arguments until it ends', async () => {
  const service = new Bell()
  const { bell } = await connectedPage()
  const heard: unknown[][] = []
  const offs = ['low', 'high'].map((tone) => bell.onRing(tone, (...event) => heard.push([tone, ...event])))
  await expect.poll(() => service.sinks.size).toBe(2)

  for (const sink of service.sinks) sink('ding', { loud: true })
  await expect.poll(() => heard.length).toBe(2)
  offs[0]()
  offs[0]()
  await expect.poll(() => service.sinks.size).toBe(1)
  for (const sink of service.sinks) sink()
  await expect.poll(() => heard).toEqual([['low', 'ding', { loud: true }], ['high', 'ding', { loud: true }], ['high']])
  expect(service.ended).toBe(1)
})

test('a reload ends every subscription once, then hands out a new port; closing ends them too', async () => {
  const service = new Bell()
  const { bell, native } = await connectedPage()
  bell.onRing('low', () => {})
  bell.onRing('high', () => {})
  await expect.poll(() => service.sinks.size).toBe(2)

  native.finishLoad()
  expect(service.ended).toBe(2)
  expect(native.page.ports).toHaveLength(2)

  const reloaded = newPage()
  reloaded.takePort(native)
  reloaded.bell.onRing('low', () => {})
  await expect.poll(() => service.sinks.size).toBe(1)
  await native.destroy()
  expect(service.ended).toBe(3)
})

test('a service that starts late reaches windows that are already open', async () => {
  const { bell } = await connectedPage()
  const late = new Bell()
  await bell.ring('now')
  expect(late.rung).toEqual([['now']])
})
