/*
 * Pins down the ownership rules of the store and its base class: what is released, how often, and
 * what is refused.
 */
import { expect, test } from 'vitest'
import { Disposable, DisposableStore } from './Disposable'

const named = (name: string, log: string[]) => ({ dispose: () => void log.push(name) })

test('a store releases each member once, in order, and keeps nothing afterwards', () => {
  const log: string[] = []
  const store = new DisposableStore()
  const a = store.add(named('a', log))
  store.add(named('b', log))
  // Members are kept in a set, so adding the same object again changes nothing.
  store.add(a)
  store.dispose()
  // A disposed store hands this object back without keeping it, so "late" is never logged.
  store.add(named('late', log))
  store.dispose()
  expect(log).toEqual(['a', 'b'])
  expect(store.add(null)).toBe(null)
})

test('a store is empty even after a member failed to let go', () => {
  let tries = 0
  const store = new DisposableStore()
  store.add({
    dispose() {
      tries++
      throw new Error('still busy')
    },
  })
  expect(() => store.clear()).toThrow('still busy')
  // The first clear emptied the store although it threw, so this one finds nothing to retry.
  store.clear()
  expect(tries).toBe(1)
})

test('nothing can own itself', () => {
  class Owner extends Disposable {
    /**
     * _register is protected, so a subclass has to make the call.
     */
    ownItself = () => this._register(this)
  }
  const store = new DisposableStore()
  expect(() => new Owner().ownItself()).toThrow('Cannot register a disposable on itself!')
  expect(() => store.add(store)).toThrow('Cannot register a disposable on itself!')
})
