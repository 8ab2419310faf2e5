/*
 * Plays two erases against a worker that is free only when the test says so, with fake timers
 * driving the retries of EraseRun. Plain numbers serve as polygons, because EraseRun only slices
 * and counts them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PaintLayer } from '../layer/PaintLayer'
import type { PaintWorkerMessage } from '../worker/PaintWorkerMessage'
import { EraseRun } from './EraseRun'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('batches join without a gap, wait for the worker, and the path is emptied when all of it is erased', () => {
  const layer = { erasePath: [] as unknown[], objects: ['stroke'], fire() {} }
  const batches: unknown[] = []
  let status: 'free' | 'processing' = 'free'
  const run = new EraseRun(layer as unknown as PaintLayer, {
    getStatus: () => status,
    postMessageToWorker({ paint }: PaintWorkerMessage) {
      status = 'processing'
      if (paint.type === 'process_move') batches.push(paint.erasePath)
    },
  })

  run.handleErasePathChange('start')
  // Four polygons are just enough for a batch to go out without waiting for more.
  layer.erasePath.push(1, 2, 3, 4)
  run.handleErasePathChange('moving')
  layer.erasePath.push(5)
  run.handleErasePathChange('end')
  run.handleErasePathChange('reset')
  vi.advanceTimersByTime(100)
  expect(batches).toEqual([[1, 2, 3, 4]])

  // The next erase begins before the worker has answered.
  run.handleErasePathChange('start')
  layer.erasePath.push(6)
  run.handleErasePathChange('moving')
  run.handleErasePathChange('reset')
  status = 'free'
  vi.advanceTimersByTime(100)
  // The 4 comes again to close the gap. Three polygons are too few, so they go out only after
  // three retries of 10 ms.
  expect(batches).toEqual([
    [1, 2, 3, 4],
    [4, 5, 6],
  ])
  // The run is still closing, so its next retry finds the worker free and nothing left to send,
  // and empties the path.
  status = 'free'
  vi.advanceTimersByTime(100)
  expect(layer.erasePath).toEqual([])
})
