import { mapValues } from 'lodash-es'
import { setTimeout as wait } from 'node:timers/promises'
import type { Handler, Routes } from './routes'

/** Nobody needs to wait for a program that a test runs within its own process. */
let haste = 50

/** From now on programs take as long as the real ones. */
export const takeRealTime = () => {
  haste = 1
}

/** How long a program needs for an answer: never the same twice in a row, but in an order that repeats. */
export class Pace {
  private answers = 0

  constructor(
    private readonly leastMs: number,
    private readonly mostMs: number,
  ) {}

  async wait() {
    // Steps of the golden section spread evenly.
    const part = (this.answers++ * 0.618) % 1
    await wait((this.leastMs + part * (this.mostMs - this.leastMs)) / haste)
  }
}

/** Routes that are answered at that pace. */
export const paced = (pace: Pace, routes: Routes): Routes =>
  mapValues(routes, (handler): Handler => async (call) => {
    await pace.wait()
    return handler(call)
  })
