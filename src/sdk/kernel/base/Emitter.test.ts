/*
 * Fixes the delivery guarantees of the emitter when listeners misbehave or interfere: they fire
 * again, throw, subscribe, leave, or dispose twice. Most tests log the calls and compare the
 * order, as that is what callers rely on.
 */
import { handlerErrors } from '@shared/registry'
import { expect, onTestFinished, test, vi } from 'vitest'
import { Emitter } from './Emitter'

test('a value fired by a listener waits until everybody has the first one', () => {
  const emitter = new Emitter<string>()
  const calls: string[] = []
  emitter.event((value) => {
    calls.push(`A ${value}`)
    // The inner fire queues q behind p and then works off the queue itself: B gets p, then A and B
    // get q, all before this call returns.
    if (value === 'p') emitter.fire('q')
  })
  emitter.event((value) => calls.push(`B ${value}`))
  emitter.fire('p')
  expect(calls).toEqual(['A p', 'B p', 'A q', 'B q'])
})

test('a listener that throws is reported and stops neither the others nor the one who fires', () => {
  const report = vi.spyOn(handlerErrors, 'report').mockImplementation(() => {})
  onTestFinished(() => report.mockRestore())
  const emitter = new Emitter<number>()
  const seen: number[] = []
  emitter.event(() => {
    throw new Error('broken listener')
  })
  emitter.event((value) => seen.push(value))
  emitter.fire(1)
  expect(seen).toEqual([1])
  expect(report).toHaveBeenCalledExactlyOnceWith(new Error('broken listener'))
})

test('who subscribes or leaves during a delivery is counted from the next value on', () => {
  const emitter = new Emitter<number>()
  const calls: string[] = []
  let changed = false
  emitter.event(() => {
    // Without this guard the second value would subscribe yet another listener.
    if (changed) return
    changed = true
    // The constant is declared further down, which works because this body first runs on fire. The
    // listener still gets 1, since the recipients were fixed when 1 was fired.
    leaving.dispose()
    emitter.event((value) => calls.push(`joined ${value}`))
  })
  const leaving = emitter.event((value) => calls.push(`leaving ${value}`))
  emitter.fire(1)
  emitter.fire(2)
  expect(calls).toEqual(['leaving 1', 'joined 2'])
})

test('disposing a subscription twice, or after the emitter was emptied, takes nobody else away', () => {
  const emitter = new Emitter<number>()
  const seen: number[] = []
  const listener = (value: number) => seen.push(value)
  const first = emitter.event(listener)
  // The same function subscribed twice makes two entries, so disposing the first twice must leave
  // this one.
  emitter.event(listener)
  first.dispose()
  first.dispose()
  emitter.fire(1)
  expect(seen).toEqual([1])

  const old = emitter.event(listener)
  emitter.dispose()
  emitter.event(listener)
  // Its entry went when the emitter was emptied, so the listener added since then stays and
  // receives 2.
  old.dispose()
  emitter.fire(2)
  expect(seen).toEqual([1, 2])
})
