import { expect, test } from 'vitest'
import { TaskQueue } from './TaskQueue'

/** A worker that answers when the test says so. */
class TestWorker {
  onmessage: ((event: { data: unknown }) => void) | null = null
  onerror: ((error: unknown) => void) | null = null
  given: unknown
  isEnded = false
  postMessage(data: unknown) {
    this.given = data
  }
  terminate() {
    this.isEnded = true
  }
  answer() {
    this.onmessage!({ data: `done ${this.given}` })
  }
}

test('five tasks run on four workers, and two stay when all is done', () => {
  const workers: TestWorker[] = []
  const queue = new TaskQueue(() => workers[workers.push(new TestWorker()) - 1] as unknown as Worker)
  const answers: unknown[] = []
  const cancels = [1, 2, 3, 4, 5, 6].map((data) => queue.addTask({ data, cb: (answer) => answers.push(answer) }))
  expect(workers.map(({ given }) => given)).toEqual([1, 2, 3, 4])
  cancels[5]()
  cancels[0]()

  workers[1].onerror!('broken')
  expect(workers[1].given).toBe(5)
  for (const worker of workers) worker.answer()
  expect(answers).toEqual([{ error: 'broken' }, 'done 1', 'done 5', 'done 3', 'done 4'])
  expect([workers.map(({ isEnded }) => isEnded), queue.workersCount]).toEqual([[true, true, false, false], 2])
})
