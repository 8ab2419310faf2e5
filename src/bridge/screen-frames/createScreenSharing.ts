import type { ScreenFrame, ScreenSharing } from '@shared/exposed'
import type { Logger } from '@shared/logger'
import { uuid } from '@shared/registry'
import { readFrame } from '@shared/screenFrames'

const tag = 'MediaReceiver'

/** When more sockets than these are opened together, Chromium lets them wait for seconds. */
const openedAtOnce = 8

interface Source {
  watchers: Set<string>
  port?: MessagePort
  newest?: ScreenFrame
}

/** Keeps the newest frame of each source at hand. Watchers of the same source share it. */
export function createScreenSharing(openPort: () => Promise<MessagePort>, logger: Logger): ScreenSharing {
  const sources = new Map<string, Source>()
  const lanes = Array.from({ length: openedAtOnce }, () => Promise.resolve())
  let started = 0

  async function receive(name: string, source: Source) {
    if (sources.get(name) !== source) return
    const port = await openPort()
    if (sources.get(name) !== source) return port.close()
    source.port = port
    port.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => {
      const frame = readFrame(data)
      if (frame && !source.newest) logger.info(tag, 'receve first callback', name, frame.width, frame.height)
      source.newest = frame ?? source.newest
    }
    port.postMessage(name)
  }

  return {
    start(name) {
      const watcherId = uuid()
      const known = sources.get(name)
      if (known) {
        known.watchers.add(watcherId)
        logger.info(tag, 'StarMediaRecver join', name)
        return watcherId
      }
      const source: Source = { watchers: new Set([watcherId]) }
      sources.set(name, source)
      logger.info(tag, 'StarMediaRecver start', name)
      const lane = started++ % openedAtOnce
      lanes[lane] = lanes[lane]
        .then(() => receive(name, source))
        .catch((error) => logger.errorWithNoCaptureException(tag, 'StarMediaRecver error', name, error))
      return watcherId
    },

    refresh: (name) => sources.get(name)?.newest,
    getBuffer: (name) => sources.get(name)?.newest?.data,

    stop(name, watcherId) {
      const source = sources.get(name)
      if (!source) return
      if (watcherId === undefined) source.watchers.clear()
      else source.watchers.delete(watcherId)
      if (source.watchers.size > 0) return logger.info(tag, 'Exit', name)

      source.port?.close()
      // Nothing of a student's screen lingers in the page.
      source.newest?.data.fill(0)
      sources.delete(name)
      logger.info(tag, 'Stop', name)
    },
  }
}
