/*
 * Pins the printed form of log lines and the level filter, with a frozen clock and a silenced
 * console.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { ILogService, LoggerName, LogLevel } from '../ids/ILogService'

// The date is built from local time and the prefix reads local hours, so the expected "09:41:07"
// holds in every time zone.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 41, 7) }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('lines tell time, level and logger, and stay silent below the level', () => {
  // The spies must come before the service: loglevel binds the console's methods when it builds a
  // logger's own, and would keep the real ones.
  const printed = (['info', 'warn'] as const).map((method) => vi.spyOn(console, method).mockImplementation(() => {}))
  const log = testKernel({ config: { logLevel: LogLevel.WARN } }).get(ILogService)
  log.warn('the disk is nearly full', 42)
  const stage = log.getLogger(LoggerName.STAGE)
  stage.setLevel(LogLevel.WARN, false)
  stage.warn('no slide')
  log.info('nobody reads this')
  // The first list is `info`, empty because INFO lies below WARN. The prefix is joined to the
  // leading string, while 42 stays an argument of its own.
  expect(printed.map(({ mock }) => mock.calls)).toEqual([
    [],
    [['[09:41:07] WARN global: the disk is nearly full', 42], ['[09:41:07] WARN stage: no slide']],
  ])
  expect(log.getLogger('stage')).toBe(stage)
  expect(log.getLoggers()).toMatchObject({ stage })
})
