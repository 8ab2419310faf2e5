/** Passes over up to `skips` idle periods that are shorter than `leastMs`. */
export function nextIdleMoment({ leastMs = 0, skips = 0 } = {}): Promise<void> {
  return new Promise((resolve) => {
    const wait = (skipsLeft: number) =>
      requestIdleCallback((deadline) => {
        if (skipsLeft > 0 && deadline.timeRemaining() < leastMs) wait(skipsLeft - 1)
        else resolve()
      })
    wait(skips)
  })
}
