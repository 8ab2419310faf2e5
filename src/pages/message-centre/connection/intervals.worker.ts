import type { WorkerCommand, WorkerReport } from './WorkerTimer'

// Pages in the background have their own timers slowed down; those of a worker keep their pace.
const timers = new Map<number, ReturnType<typeof setInterval>>()
const report = (message: WorkerReport['message'], id: number) => postMessage({ message, id } satisfies WorkerReport)

addEventListener('message', ({ data }: MessageEvent<WorkerCommand>) => {
  if (data.command === 'interval:start') {
    timers.set(
      data.id,
      setInterval(() => report('interval:tick', data.id), data.interval),
    )
    report('interval:started', data.id)
  } else {
    clearInterval(timers.get(data.id))
    timers.delete(data.id)
    report('interval:cleared', data.id)
  }
})
