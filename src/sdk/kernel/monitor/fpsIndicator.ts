/*
 * Keeps one frame counter for each operation under way, under its event name. fpsStart opens it;
 * then either fpsEnd reports the rounded rate with the number of selected elements, or fpsCancel
 * stops it without a report.
 */
import { orvuDepsContainer } from '../di/container'
import { ISelectionService } from '../ids/ISelectionService'
import { feMonitor } from './feMonitor'
import { FrameCounter } from './FrameCounter'

type Params = Record<string, unknown>

const running = new Map<string, { frames: FrameCounter; params: Params }>()

/** Measures how smoothly an operation runs from its start to its end. */
export const fpsIndicator = {
  /** Returns a function that gives the measurement up. */
  fpsStart(event: string, params: Params = {}): () => void {
    const present = running.get(event)
    // A repeated start keeps the first call's counter and parameters; its own parameters are
    // dropped.
    if (present) present.frames.restartTime()
    else running.set(event, { frames: new FrameCounter(), params })
    return () => fpsIndicator.fpsCancel(event)
  },

  fpsEnd(event: string, params: Params = {}) {
    const ended = running.get(event)
    if (!ended) return
    running.delete(event)
    const value = Math.round(ended.frames.stop())
    const elems = orvuDepsContainer.get(ISelectionService).getSelectedElementIds().length
    feMonitor.pushValue({ event, value, description: { ...ended.params, ...params, elems } })
  },

  fpsCancel(event: string) {
    // A counter that isn't stopped would go on asking for frames.
    running.get(event)?.frames.stop()
    running.delete(event)
  },
}
