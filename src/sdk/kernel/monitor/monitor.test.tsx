/*
 * Checks the monitoring clients against a fake page monitor that collects their records, with a
 * fake clock in place of real waiting. For analytics, the address given to an image is caught and
 * its query read back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { feMonitor } from './feMonitor'
import { CostIndicator, perfIndicator } from './perfIndicator'
import { mervikReporter } from './mervikReporter'

const page = window as { feMonitor?: { push(record: unknown): void; init(): void } }
let records: Record<string, unknown>[]

beforeEach(() => {
  records = []
  page.feMonitor = { push: (record) => records.push(record as Record<string, unknown>), init() {} }
  // The clock must not start at 0, because perfIndicator rejects a timing whose start isn't
  // positive.
  vi.useFakeTimers({ now: 1000 })
})
afterEach(() => {
  delete page.feMonitor
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('errors name their module and method, values are numbers', () => {
  const detail = Object.assign(new Error('no slide'), { code: 7 })
  feMonitor.pushError({ module: 'slide', method: 'open', detail })
  feMonitor.pushError({ module: '', detail })
  feMonitor.pushValue({ event: 'cost', value: '12' })
  expect(records).toEqual([{ class: 'known_error', category3: 'slide##open', category5: 7, description: detail.stack }])
})

test('a deletion that took too long is not reported, the next one is', () => {
  const deletion = (duration: number) => {
    perfIndicator.timeStart(CostIndicator.elementDelete)
    vi.advanceTimersByTime(duration)
    perfIndicator.timeEnd(CostIndicator.elementDelete, { elems: 2 })
  }
  // 6000 ms is over the 5000 allowed for deletions. The timing stays stored, and the next
  // timeStart renews its start, so the second one measures 40.
  deletion(6000)
  deletion(40)
  expect(records).toEqual([
    { class: 'known_value', category3: 'element_delete_cost', value: 40, description: '{"elems":2}' },
  ])
})

test('events of five seconds go out together, each with its own time', () => {
  const urls: string[] = []
  vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation((url) => urls.push(url))
  mervikReporter.init({ appId: 'app', reportUrl: 'https://sink.example/report', publicProps: { school: 's' } })
  for (const code of ['a', 'b', 'c']) {
    mervikReporter.report(code, { size: 1 })
    vi.advanceTimersByTime(1000)
  }
  // The loop ends at 4000. Two more seconds reach 6000, which is five after the first event at
  // 1000, so the timer fires once.
  vi.advanceTimersByTime(2000)
  expect(urls).toHaveLength(1)
  const { searchParams } = new URL(urls[0])
  expect(JSON.parse(searchParams.get('body')!)).toEqual({
    $cp: { school: 's' },
    $sp: [
      { $code: 'a', $ts: 1000, size: 1 },
      { $code: 'b', $ts: 2000, size: 1 },
      { $code: 'c', $ts: 3000, size: 1 },
    ],
  })
  expect(searchParams.get('sign')).toMatch(/^-?\d+$/)
  expect(() => mervikReporter.report('')).toThrow('eventCode is required for analytics report.')
  // The reporter is shared by whoever imports it, so it is switched off again.
  mervikReporter.init({ enable: false })
})
