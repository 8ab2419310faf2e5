import { fileURLToPath } from 'node:url'
import { Worker } from 'node:worker_threads'
import { builtPlace } from './nameSources'

const endsAfterMs = 10_000

/** From the folder that the desktop process is built into. */
const besideThis = (path: string) => new URL(path, import.meta.url)
const startWorker = () =>
  new Worker(besideThis('./logging/sourcePlaces.worker.js'), {
    workerData: {
      'app.localhost': fileURLToPath(besideThis('../pages')),
      'player.localhost': fileURLToPath(besideThis('../player')),
    },
  })

/**
 * Names the places of the source in what pages report. The maps of the built files are large, so a thread reads them
 * and ends when nothing more comes.
 */
export class SourcePlaces {
  private worker?: Worker
  private readonly waiting: { text: string; done: (named: string) => void }[] = []
  private ending?: NodeJS.Timeout

  /** Whether there is anything to name. */
  isIn(text: string) {
    return text.search(builtPlace) >= 0
  }

  /** Calls `done` with the named text, and with the text as it is when the app ends before. */
  name(text: string, done: (named: string) => void) {
    clearTimeout(this.ending)
    this.worker ??= this.start()
    this.worker.postMessage(text)
    this.waiting.push({ text, done })
  }

  private start() {
    const worker = startWorker()
    worker.unref()
    worker.on('message', (named: string) => {
      this.waiting.shift()!.done(named)
      if (this.waiting.length === 0) this.ending = setTimeout(this.end, endsAfterMs).unref()
    })
    worker.on('error', this.end)
    process.once('exit', this.end)
    return worker
  }

  private readonly end = () => {
    process.off('exit', this.end)
    void this.worker?.terminate()
    this.worker = undefined
    for (const { text, done } of this.waiting.splice(0)) done(text)
  }
}
