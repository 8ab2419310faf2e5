import { type Point, mapPoint } from '../geometry/Point'
import { fabric } from 'fabric'
import type { PaintLayer } from '../layer/PaintLayer'
import { type PaintBrush, PaintBrushMode } from '../brush/PaintBrush'
import { LiveInk } from './LiveInk'
import { Pinch } from './Pinch'
import { type ActiveStroke, strokeKinds } from './strokeKinds'

/** Two fingers that come down within this time want to move the view, also where several fingers may draw. */
const togetherMs = 150
/** A palm needs some moves until all of it lies on the screen. */
const movesOfLandingPalm = 5
/** The second click of a double click comes within this time. */
const doubleClickMs = 500
/** After longer strokes the top canvas is renewed. */
const tolerableStrokeMs = 10_000

export interface InputOptions {
  /** Several pointers draw at once. */
  isConcurrent: boolean
  /** Two fingers zoom and move the view. */
  canRoam: boolean
  isPaintAllowed: boolean
}

export interface Touch {
  width: number
  height: number
  pressure: number
}

interface Press {
  stroke: ActiveStroke
  brush: PaintBrush
  startedAt: number
  moves: number
}

/** Turns what pointers do on the canvas into strokes, and tells the canvas by events of its layer. */
export class PaintInput {
  brush: PaintBrush = { mode: PaintBrushMode.Pencil }
  /** The eraser that a touch stands for, if it is one. */
  getEraseData: (touch: Touch) => PaintBrush | undefined = () => undefined
  private readonly ink: LiveInk
  private readonly presses = new Map<string, Press>()
  private readonly fingers = new Map<number, Point>()
  private firstFingerAt = 0
  private pinch: Pinch | undefined
  /** When the window came up, at first with its page. While it is hidden, that is still to come. */
  private shownAt = 0
  private readonly listening = new AbortController()

  constructor(
    private readonly layer: PaintLayer,
    readonly options: InputOptions,
  ) {
    this.ink = new LiveInk(layer)
    const listen = (target: EventTarget, type: string, handle: (event: PointerEvent) => boolean) =>
      target.addEventListener(
        type,
        // The library must not hear of strokes: it would look for objects under the pointer.
        (event) => handle(event as PointerEvent) && event.stopPropagation(),
        { capture: true, signal: this.listening.signal },
      )
    listen(layer.wrapperEl, 'pointerdown', this.pointerDown)
    // Strokes go on beside the canvas.
    const page = layer.wrapperEl.ownerDocument
    listen(page, 'pointermove', this.pointerMove)
    listen(page, 'pointerup', this.pointerUp)
    listen(page, 'pointercancel', this.pointerUp)
    // A pressed pointer stays with a window that was hidden, and would draw on there until the next click.
    page.addEventListener('visibilitychange', this.startAnew, { signal: this.listening.signal })
  }

  dispose() {
    this.listening.abort()
  }

  // Events of the page. Each answers whether it belonged to a stroke or a pinch.

  pointerDown = (event: PointerEvent): boolean => {
    const { layer, options } = this
    if (!layer.isDrawingMode || !options.isPaintAllowed) return false
    if (event.pointerType === 'mouse' && event.button !== 0) return true
    // A window that was hidden during a stroke has not heard of its end.
    this.up(String(event.pointerId))
    if (layer.lifted.length) {
      if (layer.findTarget(event) === layer.getActiveObject()) return false
      layer.fire('controls:cancel', {})
    }

    const place = this.placeOf(event)
    if (event.pointerType === 'touch') {
      this.fingers.set(event.pointerId, place)
      if (this.startsPinch(event)) return true
    }
    if (this.pinch || (this.presses.size && !options.isConcurrent)) return true
    this.down(String(event.pointerId), this.toScene(place), this.palmOf(event) ?? this.brush)
    return true
  }

  pointerMove = (event: PointerEvent): boolean => {
    const { pointerId } = event
    if (this.pinch?.has(pointerId)) {
      const step = this.pinch.move(pointerId, this.placeOf(event))
      if (step) this.layer.fire('handEvent:pinchPan', step)
      return true
    }
    const id = String(pointerId)
    const press = this.presses.get(id)
    if (!press) return false

    if (press.moves < movesOfLandingPalm && press.brush.mode !== PaintBrushMode.Erase) {
      const palm = this.palmOf(event)
      if (palm) {
        press.stroke.cancel()
        this.down(id, this.toScene(this.placeOf(event)), palm)
        return true
      }
    }
    const reported = event.getCoalescedEvents()
    this.move(
      id,
      (reported.length ? reported : [event]).map((each) => this.toScene(this.placeOf(each))),
    )
    return true
  }

  pointerUp = ({ pointerId }: PointerEvent): boolean => {
    this.fingers.delete(pointerId)
    if (this.pinch?.has(pointerId)) {
      this.pinch = undefined
      this.layer.fire('handEvent:pinchPanEnd')
      return true
    }
    return this.up(String(pointerId))
  }

  // Strokes, by the name of their pointer

  down(id: string, point: Point, brush: PaintBrush) {
    this.tell('path:eventDown', brush, point)
    const stroke = strokeKinds[brush.mode]({ layer: this.layer, ink: this.ink }, point, brush)
    this.presses.set(id, { stroke, brush, startedAt: performance.now(), moves: 0 })
  }

  move(id: string, points: Point[]) {
    const press = this.presses.get(id)
    if (!press) return
    press.moves += 1
    this.tell('path:eventMove', press.brush, points.at(-1)!)
    press.stroke.move(points)
  }

  up(id: string): boolean {
    const press = this.presses.get(id)
    if (!press) return false
    this.presses.delete(id)
    // The first click of a double click opens the board, and the second one would leave a dot on it.
    const isForOpening = press.moves === 0 && press.startedAt - this.shownAt < doubleClickMs
    if (isForOpening) press.stroke.cancel()
    else press.stroke.end()
    this.layer.fire('path:eventUp', { eventData: { type: press.brush.mode } })
    const isOverTolerantTime = performance.now() - press.startedAt > tolerableStrokeMs
    if (!this.presses.size) this.layer.fire('endEvent:end', { isOverTolerantTime })
    return true
  }

  private startAnew = () => {
    for (const id of this.presses.keys()) this.up(id)
    this.shownAt = document.hidden ? Infinity : performance.now()
  }

  private tell(event: string, { mode, width, height }: PaintBrush, { x, y }: Point) {
    this.layer.fire(event, { eventData: { type: mode, x, y, style: { width, height } } })
  }

  private startsPinch({ timeStamp }: PointerEvent): boolean {
    if (this.fingers.size === 1) this.firstFingerAt = timeStamp
    const { canRoam, isConcurrent } = this.options
    const isPair = this.fingers.size === 2 && (!isConcurrent || timeStamp - this.firstFingerAt < togetherMs)
    if (!canRoam || !isPair) return false
    for (const finger of this.fingers.keys()) {
      this.presses.get(String(finger))?.stroke.cancel()
      this.presses.delete(String(finger))
    }
    this.layer.fire('handEvent:pinchPanStart')
    this.pinch = new Pinch(new Map(this.fingers))
    return true
  }

  private palmOf({ pointerType, width, height, pressure }: PointerEvent) {
    return pointerType === 'touch' ? this.getEraseData({ width, height, pressure }) : undefined
  }

  /** In the page's pixels, from the corner of the canvas. */
  private placeOf({ clientX, clientY }: PointerEvent): Point {
    const { left, top } = this.layer.wrapperEl.getBoundingClientRect()
    return { x: clientX - left, y: clientY - top }
  }

  private toScene(place: Point): Point {
    return mapPoint(place, fabric.util.invertTransform(this.layer.viewportTransform))
  }
}
