/*
 * Follows one update stage through its news, its end, its failures and its silence, under fake
 * timers. Each test feeds progress or status answers to a `StageRun` and checks the callbacks, the
 * questions asked and the view. News arrives through `follow`, while the tests of silent updates
 * call `begin` first and depend on what `askStatus` answers.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import type { UpdateStatus } from '@shared/update'
import { StageRun, type StageView } from './StageRun'

/**
 * Fake timers have to be in place before the run is created, so that its pauses obey the test. By
 * default `finish` and `restart` succeed and the service says that it is still updating.
 */
function startRun({ finish = async () => {}, restart = async () => {} } = {}) {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const spies = { finish: vi.fn(finish), restart: vi.fn(restart), onOtherStage: vi.fn() }
  const askStatus = vi.fn(async (): Promise<UpdateStatus> => ({ isUpdating: true }))
  const questions: { retry: () => void; destroy: () => void }[] = []
  const view: StageView = { percent: 0, isRunning: true }
  const run = new StageRun(
    {
      ...spies,
      name: 'download',
      pauseMs: 1000,
      // Each question is kept with its `retry`, so a test can answer it, and the same object is
      // handed back, so its `destroy` shows whether the run closed it.
      askToRetry: (retry) => {
        questions.push({ retry, destroy: vi.fn() })
        return questions.at(-1)!
      },
      logTags: { finish: 'finish error', restart: 'restart error' },
    },
    (next) => Object.assign(view, next),
    askStatus,
  )
  const download = (progress: number, errorMessage?: string) =>
    run.follow({ stage: 'download', progress, errorMessage })
  return { ...spies, askStatus, run, download, questions, view }
}

// The pause is 1000 ms: nothing may happen at 999 ms, and the repeated news neither ends the stage
// again nor starts a second countdown that does.
test('a stage ends once, a second after its bar is full, however often the news is repeated', async () => {
  const { download, finish, view } = startRun()
  download(99)
  await vi.advanceTimersByTimeAsync(2000)
  expect(finish).not.toHaveBeenCalled()
  for (let i = 0; i < 3; i++) download(100)
  await vi.advanceTimersByTimeAsync(999)
  expect(finish).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2000)
  download(100)
  expect(finish).toHaveBeenCalledOnce()
  expect(view).toEqual({ percent: 100, isRunning: true })
})

test('a failed stage asks once; a retry begins anew and may end again', async () => {
  const { download, finish, restart, questions, view } = startRun()
  download(40, 'disk full')
  download(40, 'disk full')
  expect(questions).toHaveLength(1)
  expect(view.isRunning).toBe(false)
  questions[0].retry()
  expect(view).toEqual({ percent: 0, isRunning: true })
  expect(restart).toHaveBeenCalledOnce()
  download(100)
  await vi.advanceTimersByTimeAsync(1000)
  expect(finish).toHaveBeenCalledOnce()
})

// The finish fails first and brings the first question; its retry calls a restart that fails too
// and brings the second. Advancing by 0 ms only lets the rejected promise settle.
test('a request that fails leads back to the question, so that nobody is left with a full bar', async () => {
  const fail = () => Promise.reject('ws not connected, call error')
  const { download, questions } = startRun({ finish: fail, restart: fail })
  download(100)
  await vi.advanceTimersByTimeAsync(1000)
  expect(questions).toHaveLength(1)
  questions[0].retry()
  await vi.advanceTimersByTimeAsync(0)
  expect(questions).toHaveLength(2)
})

test('a silent update goes on for as long as the service says that it runs', async () => {
  const { run, download, askStatus, questions, view } = startRun()
  run.begin()
  download(40)
  await vi.advanceTimersByTimeAsync(600_000)
  expect(questions).toHaveLength(0)
  // The service now says that it has stopped at 40, short of the end, so a question is due within
  // the minute. Later news proves the stage alive and takes the question away.
  askStatus.mockResolvedValue({ isUpdating: false, progress: { stage: 'download', progress: 40 } })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(questions).toHaveLength(1)
  download(41)
  expect(questions[0].destroy).toHaveBeenCalledOnce()
  expect(view).toEqual({ percent: 41, isRunning: true })
})

// The numbers are the questions and the finishes expected after 100 seconds of silence. A status
// of 100 percent stands in for the lost news, so that stage finishes without a question.
for (const [name, answer, asks, ends] of [
  ['that gives no answer', () => new Promise<never>(() => {}), 1, 0],
  ['that is gone', () => Promise.reject('ws not connected, call error'), 1, 0],
  [
    'whose last news was lost',
    async () => ({ isUpdating: false, progress: { stage: 'download', progress: 100 } }),
    0,
    1,
  ],
] as [string, () => Promise<UpdateStatus>, number, number][]) {
  test(`a silent update by a service ${name} doesn't hold the teacher`, async () => {
    const { run, askStatus, questions, finish } = startRun()
    askStatus.mockImplementation(answer)
    run.begin()
    await vi.advanceTimersByTimeAsync(100_000)
    expect(questions).toHaveLength(asks)
    expect(finish).toHaveBeenCalledTimes(ends)
  })
}

test('news of the next stage moves on, and an open question goes with the view', () => {
  const { run, download, onOtherStage, questions } = startRun()
  download(10, 'disk full')
  // News of another stage is passed on through `onOtherStage`. The question from the failure is
  // closed at the latest by `dispose`, and only once.
  run.follow({ stage: 'setup', progress: 5 })
  expect(onOtherStage).toHaveBeenCalledOnce()
  run.dispose()
  expect(questions[0].destroy).toHaveBeenCalledOnce()
})
