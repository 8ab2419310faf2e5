import { DrawLayerType, type CustomCurveOptions } from '../../kernel/ids/IDrawLayerService'
import { getPointDistance } from '../../kernel/base/paperGeometry'
import { uuid } from '../../kernel/utils/uuid'
import type { Point } from '../../kernel/base/PositionInfo'
import { curveDrawingResult, cutPath, isClosed, pathToKeyPoints } from './curvePath'
import { isSamePoint, mapKeyPoint, mirrorPoint, type HandleSide, type KeyPoint } from './keyPoints'

/** In slide units: how near to the first key point the pointer closes the shape. */
const CLOSING_DISTANCE = 10
/** A handle is shaped only once the pointer has left its key point this far. */
const HANDLE_DISTANCE = 10
const DOUBLE_CLICK_DISTANCE = 2

/**
 * A polygon or an open curve that is built point by point, and then edited. In slide units throughout; whoever changes
 * it draws it again.
 */
export class CurveDrawing {
  mode: 'create' | 'edit' = 'create'
  keyPoints: readonly KeyPoint[] = []
  /** Where the pointer is, after snapping. */
  pointer?: Point
  /** End of the segment that would come next. */
  preview?: Point
  private isPressed = false
  private isFinished = false

  constructor(private options: CustomCurveOptions) {
    if (options.initialPoint) this.append(options.initialPoint)
  }

  private get isShape() {
    return this.options.shapeType === DrawLayerType.SHAPE
  }

  private get snapsToFirst() {
    return this.isShape && !this.options.disablePreview
  }

  /** The pointer lies on the first key point: a press there closes the shape. */
  get isClosing(): boolean {
    const { pointer, keyPoints } = this
    return this.snapsToFirst && keyPoints.length > 1 && pointer !== undefined && isSamePoint(pointer, keyPoints[0])
  }

  setOptions(options: CustomCurveOptions) {
    this.options = options
  }

  readPath() {
    const { path, offsetX = 0, offsetY = 0 } = this.options
    if (!path) return
    this.keyPoints = pathToKeyPoints(path, { x: offsetX, y: offsetY })
    this.mode = 'edit'
  }

  // Creating

  press(at: Point, isStraight = false) {
    if (this.keyPoints.length > 0) this.move(at, isStraight)
    this.append(this.keyPoints.length > 0 ? this.pointer! : at)
    this.isPressed = true
    this.preview = undefined
  }

  private append({ x, y }: Point) {
    this.keyPoints = [...this.keyPoints, { id: uuid(), x, y, isSymmetry: true, showBezierHandler: false }]
  }

  move(at: Point, isStraight = false) {
    const last = this.keyPoints.at(-1)
    if (this.mode !== 'create' || !last) return
    const snapped = this.snap(at)
    const pointer = isStraight ? straightened(snapped, last) : snapped
    this.pointer = pointer
    const handle = this.handleTowards(pointer)
    if (handle) this.shapeLast(handle)
    if (!this.isShape || !this.isPressed) this.preview = pointer
  }

  /** A position that is no number is where the pointer was before. */
  private snap(at: Point): Point {
    const point = Number.isFinite(at.x) && Number.isFinite(at.y) ? at : (this.pointer ?? at)
    const [first] = this.keyPoints
    return this.snapsToFirst && first && getPointDistance(point, first) < CLOSING_DISTANCE
      ? { x: first.x, y: first.y }
      : point
  }

  private handleTowards(pointer: Point) {
    const [previous, last] = this.keyPoints.slice(-2)
    if (!last) return undefined
    if (!this.isShape) return smoothHandle(previous, last, pointer)
    return this.isPressed && getPointDistance(pointer, last) > HANDLE_DISTANCE ? pointer : undefined
  }

  private shapeLast(handle: Point) {
    const last = this.keyPoints.at(-1)!
    const handleOut = { ...handle, id: uuid(), parentId: last.id }
    const handleIn = { ...mirrorPoint(handle, last), id: uuid(), parentId: last.id }
    this.keyPoints = [...this.keyPoints.slice(0, -1), { ...last, handleIn, handleOut, showBezierHandler: true }]
  }

  release(isRightButton = false) {
    if (this.mode !== 'create') return
    this.isPressed = false
    this.preview = undefined
    if (isRightButton || isClosed(this.keyPoints)) this.finish()
  }

  /** Its two presses have added two points. */
  doubleClick() {
    if (this.mode !== 'create' || this.keyPoints.length < 3) return
    const [beforeLast, last] = this.keyPoints.slice(-2)
    if (getPointDistance(beforeLast, last) < DOUBLE_CLICK_DISTANCE) this.keyPoints = this.keyPoints.slice(0, -1)
    this.finish()
  }

  finish() {
    // A double-click also ends with a release, and either may finish the drawing.
    if (this.isFinished) return
    this.isFinished = true
    this.mode = 'edit'
    this.preview = undefined
    const result = curveDrawingResult(this.keyPoints)
    if (result.isValidShape) this.options.onDrawingFinish(result)
    else this.options.onDrawingCancel?.()
  }

  giveUp() {
    this.isFinished = true
    this.options.onDrawingCancel?.()
  }

  // Editing

  /** Tells the caller of an edit that is complete. */
  reportUpdate() {
    this.options.onDrawingUpdate?.(curveDrawingResult(this.keyPoints))
  }

  showHandles(id: string) {
    this.keyPoints = this.keyPoints.map((point) => (point.id === id ? { ...point, showBezierHandler: true } : point))
  }

  /** The first and the last point of a closed shape lie on each other and move together. */
  moveKeyPoint(id: string, to: Point) {
    const dragged = this.keyPoints.find((point) => point.id === id)
    if (!dragged) return
    const shift = { x: to.x - dragged.x, y: to.y - dragged.y }
    const place = ({ x, y }: Point) => ({ x: x + shift.x, y: y + shift.y })
    this.keyPoints = this.keyPoints.map((point) => (isSamePoint(point, dragged) ? mapKeyPoint(point, place) : point))
  }

  moveHandle(keyPointId: string, side: HandleSide, at: Point) {
    const index = this.keyPoints.findIndex(({ id }) => id === keyPointId)
    const point = this.keyPoints[index]
    const handle = point?.[side]
    if (!handle) return
    const otherSide = side === 'handleIn' ? 'handleOut' : 'handleIn'
    const other = point[otherSide]
    const moved = { ...point, [side]: { ...handle, ...this.snap(at) } }
    if (other && point.isSymmetry) moved[otherSide] = { ...other, ...mirrorPoint(moved[side]!, point) }
    this.keyPoints = this.keyPoints.map((each, position) => {
      if (position === index) return moved
      // The one handle shapes the segment from the point before, which can't keep its own two in line.
      return !other && position === index - 1 ? { ...each, isSymmetry: false } : each
    })
  }

  insertKeyPoint(at: Point, reach: number) {
    const keyPoints = cutPath(this.keyPoints, at, reach)
    if (!keyPoints) return
    this.keyPoints = keyPoints
    this.reportUpdate()
  }

  get canDelete(): boolean {
    return this.keyPoints.length > (isClosed(this.keyPoints) ? 3 : 2)
  }

  deleteKeyPoint(id: string) {
    if (!this.canDelete) return
    const deleted = this.keyPoints.find((point) => point.id === id)
    const isEnd = deleted && isClosed(this.keyPoints) && isSamePoint(deleted, this.keyPoints[0])
    this.keyPoints = isEnd ? closedAnew(this.keyPoints) : this.keyPoints.filter((point) => point.id !== id)
    this.reportUpdate()
  }
}

/** A closed outline begins and ends on one spot. Without it, the next point is both. */
function closedAnew(points: readonly KeyPoint[]): KeyPoint[] {
  const [first, ...others] = points.slice(1, -1)
  return [first, ...others, { ...first, id: uuid(), handleOut: undefined }]
}

/** Onto the horizontal, the diagonal or the vertical through `from`. */
function straightened({ x, y }: Point, from: Point): Point {
  const dx = x - from.x
  const dy = y - from.y
  const ratio = dx === 0 ? 999 : Math.abs(dy) / Math.abs(dx)
  const steep = Math.tan(Math.PI / 8)
  if (ratio < steep) return { x, y: from.y }
  if (ratio > 1 / steep) return { x: from.x, y }
  return Math.abs(dx) > Math.abs(dy)
    ? { x, y: from.y + Math.abs(dx) * Math.sign(dy) }
    : { x: from.x + Math.abs(dy) * Math.sign(dx), y }
}

/** Lets the curve pass `last` on its way from `previous` to `next` without a corner. */
function smoothHandle(previous: Point, last: Point, next: Point): Point | undefined {
  const toPrevious = getPointDistance(previous, last)
  const toNext = getPointDistance(next, last)
  if (toPrevious === 0 || toNext === 0) return undefined
  // The difference of the two directions stands at a right angle to their bisector and leads away from `previous`.
  const x = (next.x - last.x) / toNext - (previous.x - last.x) / toPrevious
  const y = (next.y - last.y) / toNext - (previous.y - last.y) / toPrevious
  const length = Math.hypot(x, y)
  if (length === 0) return undefined
  const distance = Math.floor(getPointDistance(previous, next) / 3) / 2
  return { x: last.x + (x / length) * distance, y: last.y + (y / length) * distance }
}
