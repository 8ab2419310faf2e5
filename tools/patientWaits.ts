import { vi } from 'vitest'

/** How long a test waits for something that a busy machine may be slow to do. */
const timeout = 30_000

// Files that share a worker share `vi` too.
if (vi.waitFor.name !== 'waitPatiently') {
  const { waitFor, waitUntil } = vi
  const patient = (options?: Parameters<typeof waitFor>[1]) =>
    typeof options === 'number' ? options : { timeout, ...options }

  vi.waitFor = function waitPatiently(callback, options) {
    return waitFor(callback, patient(options))
  }
  vi.waitUntil = (callback, options) => waitUntil(callback, patient(options))
}
