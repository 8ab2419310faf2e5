/*
 * Measures how long named operations take and how smoothly the page runs after models change.
 * timeStart and timeEnd share a stored timing per event, and the duration goes to the page's
 * monitor if isReportable accepts it. fpsStart gathers changes while a single frame counter runs,
 * and reportFrameRate closes that watch; a low rate also goes to the error client, with the
 * changes.
 */
import { errorClient } from './errorClient'
import { feMonitor } from './feMonitor'
import { FrameCounter } from './FrameCounter'

export enum CostIndicator {
  slideSwitch = 'slide_switch_cost',
  componentLoad = 'component_load_cost',
  elementSelection = 'element_selection_cost',
  elementDelete = 'element_delete_cost',
  buildSaveInfo = 'build_saveInfo_cost',
  buildCourseware = 'build_courseware_cost',
  thumbnailFirstScreen = 'thumbnail_first_screen_cost',
  thumbnailLoaded = 'thumbnail_loaded_cost',
}

const costIndicators = new Set<string>(Object.values(CostIndicator))
/** These end with something the user sees; when it takes longer, nobody was waiting for it. */
const cappedIndicators = new Set<string>([
  CostIndicator.slideSwitch,
  CostIndicator.elementSelection,
  CostIndicator.elementDelete,
])
const LONGEST_CAPPED_MS = 5000

const WATCH_MS = 1500
const LOW_FRAME_RATE = 30

type Params = Record<string, unknown>

interface Timing {
  start: number
  end: number
  params: Params
}

type Changes = Record<string, { type: string | undefined; key: Record<string, string> }>

/** Times what the user waits for, and watches the frame rate after changes of models. */
class PerfIndicator {
  private timings = new Map<string, Timing>()
  private changes: Changes = {}
  private frames?: FrameCounter

  /** Returns a function that gives the timing up. */
  timeStart(event: string, params: Params = {}): () => void {
    const timing = this.timings.get(event)
    // A repeated start renews only the time; the parameters stored earlier stay.
    if (timing) timing.start = Date.now()
    else this.timings.set(event, { start: Date.now(), end: 0, params })
    return () => this.timeCancel(event)
  }

  timeEnd(event: string, params: Params = {}, onReported?: () => void) {
    const timing = this.timings.get(event)
    if (!timing) return
    timing.end = Date.now()
    timing.params = { ...timing.params, ...params }
    if (!isReportable(event, timing)) return
    feMonitor.pushValue({ event, value: timing.end - timing.start, description: timing.params })
    onReported?.()
    // Marks the timing as reported: another timeEnd without a new timeStart finds a start of -1
    // and reports nothing.
    timing.start = timing.end = -1
  }

  timeCancel(event: string) {
    this.timings.delete(event)
  }

  fpsStart(modelId: string, modelType: string | undefined, key: string) {
    // Counting costs a callback a frame, so it is done only for somebody who listens.
    if (!feMonitor.isListening() && !errorClient()) return
    const change = (this.changes[modelId] ??= { type: modelType, key: {} })
    change.key[key] = key
    // A watch is already running, and its report will include this change.
    if (this.frames) return
    this.frames = new FrameCounter()
    // After 1500 ms the report waits for an idle moment, for about a second at most. Frames are
    // counted until then.
    setTimeout(() => requestIdleCallback(() => this.reportFrameRate(), { timeout: 1000 }), WATCH_MS)
  }

  private reportFrameRate() {
    const frameRate = this.frames!.stop()
    // Taken and cleared before anything is reported, so that the next change opens a new watch
    // with its own counter.
    const changes = this.changes
    this.frames = undefined
    this.changes = {}

    const isLow = frameRate <= LOW_FRAME_RATE
    if (isLow) {
      errorClient()?.addBreadcrumb({
        category: 'state_change_fps',
        message: `state_change_fps FPS: ${frameRate}`,
        data: changes,
        level: 'log',
      })
      errorClient()?.captureException('state_change_fps')
    }
    feMonitor.pushValue({ event: 'state_change_fps', value: frameRate, description: isLow ? changes : '' })
  }
}

function isReportable(event: string, { start, end }: Timing) {
  if (!costIndicators.has(event) || start <= 0 || end <= start) return false
  // Exactly 5000 ms still counts. At 5001 a slide switch is left out, while a component load is
  // reported.
  return !cappedIndicators.has(event) || end - start <= LONGEST_CAPPED_MS
}

export const perfIndicator = new PerfIndicator()
