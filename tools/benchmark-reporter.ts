import type { Reporter, TestModule } from 'vitest/node'
import type { Measurement } from './benchmark.ts'

/** Prints each measurement that a benchmark kept, in the form `name: figure unit, floor figure unit, ratio R`. */
export default class BenchmarkReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    console.log()
    for (const module of modules) {
      for (const test of module.children.allTests()) {
        const { measurements = [] } = test.meta() as { measurements?: Measurement[] }
        for (const { name, figure, floor, unit } of measurements) {
          const ratio = (figure / floor).toPrecision(3)
          console.log(
            `${name}: ${figure.toPrecision(4)} ${unit}, floor ${floor.toPrecision(4)} ${unit}, ratio ${ratio}`,
          )
        }
      }
    }
  }
}
