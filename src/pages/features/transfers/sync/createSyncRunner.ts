const firstRetryMs = 30_000

/**
 * Runs one sync at a time; whatever asks for it meanwhile gets one more run. A sync that fails is tried again
 * by itself, after pauses that grow until somebody asks again.
 */
export function createSyncRunner(sync: () => Promise<void>, onFailure: (error: unknown) => void) {
  let isRunning = false
  let isWanted = false
  let isStopped = false
  let hasFailed = false
  let pauseMs = firstRetryMs
  let retry: ReturnType<typeof setTimeout> | undefined

  async function attempt() {
    isWanted = true
    if (isRunning) return
    clearTimeout(retry)
    isRunning = true
    while (isWanted && !isStopped) {
      isWanted = false
      hasFailed = false
      await sync().catch((error: unknown) => {
        hasFailed = true
        onFailure(error)
      })
    }
    isRunning = false
    if (!hasFailed || isStopped) return
    retry = setTimeout(attempt, pauseMs)
    pauseMs *= 2
  }

  function run() {
    pauseMs = firstRetryMs
    return attempt()
  }

  function stop() {
    isStopped = true
    clearTimeout(retry)
  }
  return { run, stop }
}
