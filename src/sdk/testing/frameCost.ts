import { cdp } from 'vitest/browser'

interface Metrics {
  metrics: { name: string; value: number }[]
}

/** What the page's main thread has worked so far. Other programs on the machine don't count. */
async function workedMs(): Promise<number> {
  const { metrics } = (await cdp().send('Performance.getMetrics')) as Metrics
  return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value
}

const nextFrame = () =>
  new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resolve))))

/**
 * Ms that the page works from the action until its frame is drawn: the median of some rounds. What each round needs
 * before it doesn't count.
 */
export async function costUntilFrame(rounds: number, act: () => unknown, prepare?: () => unknown): Promise<number> {
  await cdp().send('Performance.enable', { timeDomain: 'threadTicks' })
  const costs: number[] = []
  for (let round = 0; round < rounds; round++) {
    await prepare?.()
    await nextFrame()
    const before = await workedMs()
    await act()
    await nextFrame()
    costs.push((await workedMs()) - before)
  }
  return costs.toSorted((a, b) => a - b)[rounds >> 1]
}
