import type { TestContext } from 'vitest'

export interface Measurement {
  name: string
  figure: number
  /** What the same machine needs, in the same run, for the unavoidable part of the work. */
  floor: number
  unit: string
}

/** Keeps a measurement for the line that `npm run bench` prints. */
export function report({ task }: Pick<TestContext, 'task'>, measurement: Measurement) {
  const meta = task.meta as { measurements?: Measurement[] }
  meta.measurements = [...(meta.measurements ?? []), measurement]
}

/** Median time of one call in milliseconds, after a tenth of the runs to warm up. */
export async function medianMs(runs: number, action: () => unknown): Promise<number> {
  for (let i = 0; i < runs / 10; i++) await action()
  const times: number[] = []
  for (let i = 0; i < runs; i++) {
    const start = performance.now()
    const result = action()
    if (result instanceof Promise) await result
    times.push(performance.now() - start)
  }
  return times.sort((a, b) => a - b)[runs >> 1]
}
