import { serveChannel } from '@desktop/channels'
import { startPages } from '@desktop/testing/startPages'
import type { ChannelContract } from '@shared/channels/channelContract'
import { afterAll, beforeAll, test } from 'vitest'
import { report } from '../../tools/benchmark'

const runs = 2000

/** Both roads carry the same small message there and back; the sorted times are in milliseconds. */
const script = `
  import { createClient } from '@pages/channels'
  const echo = createClient({ name: 'bench-echo', commands: { say: 'invoke' } })

  async function time(action) {
    const times = []
    for (let run = -100; run < ${runs}; run++) {
      const start = performance.now()
      await action()
      if (run >= 0) times.push(performance.now() - start)
    }
    return times.sort((a, b) => a - b)
  }

  window.measure = async () => {
    const port = await __shell.port('bench-port')
    const answer = () => new Promise((resolve) => (port.onmessage = resolve))
    return {
      floor: await time(() => { const answered = answer(); port.postMessage('hello'); return answered }),
      invoke: await time(() => echo.say('hello')),
    }
  }
`

let pages: Awaited<ReturnType<typeof startPages>>
beforeAll(async () => void (pages = await startPages(script)))
afterAll(() => pages.end())

test('channel invoke', async (context) => {
  const contract: ChannelContract<{ say(text: string): Promise<string> }> = {
    name: 'bench-echo',
    commands: { say: 'invoke' },
  }
  serveChannel(contract, { say: (text) => text })
  pages.shell.onPort('bench-port', (port) => port.on('message', (text) => port.postMessage(text)))

  const page = await pages.open('bench')
  const { floor, invoke } = await page.eval<Record<'floor' | 'invoke', number[]>>('measure()')
  for (const [name, share] of [
    ['median', 0.5],
    ['p99', 0.99],
  ] as const) {
    const at = Math.floor(runs * share)
    report(context, { name: `channel invoke, ${name}`, figure: invoke[at], floor: floor[at], unit: 'ms' })
  }
})
