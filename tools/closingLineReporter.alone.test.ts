/*
 * Checks the closing line of the reporter with made-up modules, which have just the two members
 * that it reads.
 */
import { expect, test, vi } from 'vitest'
import type { TestModule } from 'vitest/node'
import ClosingLineReporter from './closing-line-reporter.ts'

const moduleWith = (state: string, ...tests: string[]) =>
  ({
    state: () => state,
    children: { allTests: () => tests.map((result) => ({ result: () => ({ state: result }) })) },
  }) as unknown as TestModule

test('the closing line counts a file that fails to load as failed', () => {
  const print = vi.spyOn(console, 'log').mockReturnValue()
  // The second module has no tests, so its own state alone must add the one failure.
  new ClosingLineReporter().onTestRunEnd([moduleWith('passed', 'passed', 'skipped'), moduleWith('failed')], [])
  expect(print).toHaveBeenLastCalledWith('\n1 passed, 1 failed, 1 skipped')
  print.mockRestore()
})
