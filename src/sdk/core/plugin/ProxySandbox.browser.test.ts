/*
 * Checks in a browser page that a sandboxed script reads the page's globals but keeps its own
 * writes, and that names written through are removed with the last active sandbox.
 */
import { expect, test } from 'vitest'
import { ProxySandbox } from './ProxySandbox'

const page = window as unknown as Record<string, unknown>

test('script in a sandbox has the page for reading and itself for writing', async () => {
  const sandbox = new ProxySandbox('test', { greeting: 'hello' })
  const seen = sandbox.run(`
    window.counter = 1; counter++; title = greeting;
    return {
      counter, isItself: window === self && self === globalThis, document,
      later: new Promise((resolve) => setTimeout(resolve, 0, 'later')),
      made: new Image() instanceof HTMLImageElement,
    }`) as Record<string, unknown>
  expect(seen).toMatchObject({ counter: 2, isItself: true, document, made: true })
  expect(await seen.later).toBe('later')
  expect(['counter', 'title'].filter((name) => name in page)).toEqual([])
  // The count of active sandboxes is shared, so one left active here would keep the next test from
  // reaching zero.
  sandbox.inactive()
})

test('what must show on the page goes with the last sandbox', () => {
  const sandboxes = [new ProxySandbox('a'), new ProxySandbox('b')]
  sandboxes[0].run('__cjsWrapper = 1')
  expect(page.__cjsWrapper).toBe(1)
  sandboxes[0].inactive()
  // A repeated call mustn't count twice, or b's share would be gone too early.
  sandboxes[0].inactive()
  expect(page.__cjsWrapper).toBe(1)
  sandboxes[1].inactive()
  expect('__cjsWrapper' in page).toBe(false)
})
