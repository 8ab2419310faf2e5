import type { Reporter, TestModule } from 'vitest/node'

/** Ends a run with `N passed, N failed`. A file that fails to load counts as one failed test. */
export default class ClosingLineReporter implements Reporter {
  onTestRunEnd(modules: readonly TestModule[], unhandledErrors: readonly unknown[]) {
    const count = { passed: 0, failed: unhandledErrors.length, skipped: 0 }
    for (const module of modules) {
      const tests = [...module.children.allTests()]
      for (const test of tests) {
        const { state } = test.result()
        if (state !== 'pending') count[state]++
      }
      const failedToLoad = module.state() === 'failed' && !tests.some((test) => test.result().state === 'failed')
      if (failedToLoad) count.failed++
    }
    const skipped = count.skipped ? `, ${count.skipped} skipped` : ''
    console.log(`\n${count.passed} passed, ${count.failed} failed${skipped}`)
  }
}
