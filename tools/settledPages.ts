import { expect, inject, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import './patientWaits'
import { settled } from './settled'

declare module 'vitest' {
  interface ProvidedContext {
    /** How many times slower than this machine. */
    slowPages: number
  }
}

if (inject('slowPages') > 1) await cdp().send('Emulation.setCPUThrottlingRate', { rate: inject('slowPages') })

// A test looks at a page that has come to rest, as users do before they go on.
const { poll } = expect
expect.poll = (read, options) =>
  poll(
    async function (this: unknown) {
      await settled()
      return read.call(this)
    } as typeof read,
    options,
  )

const atRest =
  <Value>(read: () => Value | Promise<Value>) =>
  async (): Promise<Value> => {
    await settled()
    return read()
  }
const { waitFor, waitUntil } = vi
vi.waitFor = (callback, options) => waitFor(atRest(callback), options)
vi.waitUntil = (callback, options) => waitUntil(atRest(callback), options)
