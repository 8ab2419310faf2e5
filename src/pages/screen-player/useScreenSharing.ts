import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { LoggerClient } from '@pages/channels'
import { type ReceiverOptions, ScreenReceiver, ScreenReceiveStatus } from './ScreenReceiver'
import { SoftwareFrameSink } from './sinks/SoftwareFrameSink'

/** Draws the live screen of `options.videoShm` on the canvas. */
export function useScreenSharing(canvasRef: RefObject<HTMLCanvasElement | null>, options: ReceiverOptions) {
  const [status, setStatus] = useState(ScreenReceiveStatus.pending)
  const newest = useRef(options)
  useLayoutEffect(() => {
    newest.current = options
  })

  const [receiver] = useState(
    () =>
      new ScreenReceiver({
        sharing: {
          start: (source, size) => {
            if (!window.screenSharing) throw new Error('Only the main window receives student screens.')
            return window.screenSharing.start(source, size)
          },
          refresh: (source) => window.screenSharing?.refresh(source),
          stop: (source, watcherId) => window.screenSharing?.stop(source, watcherId),
        },
        logger: LoggerClient,
        options: () => newest.current,
        createSink: () => new SoftwareFrameSink(canvasRef.current!),
        onStatus: setStatus,
        page: window,
      }),
  )
  useEffect(
    () => () => {
      receiver.stop()
      requestAnimationFrame(() => receiver.clear())
    },
    [receiver],
  )

  return {
    startReceveVideo: () => receiver.start(),
    pauseReceveVideo: () => receiver.stop(),
    status,
  }
}
