const firstRetryMs = 30_000

/**
 * Runs one sync at a time; whatever asks for it meanwhile gets one more run. A sync that fails is tried again
 * by itself, after ever longer pauses.
 */
export function createSyncRunner(sync: () => Promise<void>, onFailure: (error: unknown) => void) {
  let isRunning = false
  let isWanted = false
  let isStopped = false
  let failures = 0
  let retry: ReturnType<typeof setTimeout> | undefined

  async function attempt() {
    try {
      await sync()
      failures = 0
    } catch (error) {
      failures++
      onFailure(error)
    }
  }

  async function run() {
    isWanted = true
    if (isRunning) return
    clearTimeout(retry)
    isRunning = true
    while (isWanted && !isStopped) {
      isWanted = false
      await attempt()
    }
    isRunning = false
    if (failures > 0 && !isStopped) retry = setTimeout(run, firstRetryMs * 2 ** (failures - 1))
  }

  function stop() {
    isStopped = true
    clearTimeout(retry)
  }
  return { run, stop }
}
