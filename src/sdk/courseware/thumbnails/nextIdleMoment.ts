interface IdleWish {
  leastMs?: number
  skips?: number
  /** Without it a page that nobody touches may wait for ever: Chromium sees no idle periods there. */
  longestWaitMs?: number
}

/** Passes over up to `skips` idle periods that are shorter than `leastMs`. */
export function nextIdleMoment({ leastMs = 0, skips = 0, longestWaitMs }: IdleWish = {}): Promise<void> {
  return new Promise((resolve) => {
    const wait = (skipsLeft: number) =>
      requestIdleCallback(
        (deadline) => {
          const isTooShort = !deadline.didTimeout && deadline.timeRemaining() < leastMs
          if (skipsLeft > 0 && isTooShort) wait(skipsLeft - 1)
          else resolve()
        },
        { timeout: longestWaitMs },
      )
    wait(skips)
  })
}
