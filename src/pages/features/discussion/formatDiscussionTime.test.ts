import { expect, test, vi } from 'vitest'
import { formatDiscussionTime } from './formatDiscussionTime'

for (const [when, time, label] of [
  ['this morning', new Date(2027, 0, 4, 8, 5), '08:05'],
  ['not quite a day ago', new Date(2027, 0, 3, 16, 0), '16:00'],
  ['more than a day ago', new Date(2027, 0, 3, 15, 59), '01/03 15:59'],
] as const) {
  test(`a message from ${when} reads ${label}`, () => {
    vi.useFakeTimers({ now: new Date(2027, 0, 4, 16, 0) })
    expect(formatDiscussionTime(time.getTime())).toBe(label)
    vi.useRealTimers()
  })
}
