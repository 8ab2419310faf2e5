import { fabric } from 'fabric'
import type { ErasePath } from '../ErasePath'
import type { PaintRecord } from '../data/PaintRecord'
import { type Box, boxAround, boxesMeet, growBox, joinBoxes } from '../geometry/Box'
import { type Matrix, mapPoint } from '../geometry/Point'
import { boxOf, type PaintObject } from './PaintObject'

type SixNumbers = [number, number, number, number, number, number]

/**
 * The objects of a paint canvas on two canvas elements. The lower one shows them all but the lifted selection, which
 * lies on the top one, so that moving it leaves the rest alone. Edits draw only the area they touch.
 */
export class PaintLayer extends fabric.Canvas {
  declare _objects: PaintObject[]
  /** Grows while something is erased, and is emptied when the worker has dealt with all of it. */
  erasePath: ErasePath = []
  /** While the library handles the pointer only the selection can change. */
  private isMovingSelection = false

  constructor(element: HTMLCanvasElement | string, size: { width: number; height: number }) {
    super(element, {
      ...size,
      isDrawingMode: true,
      perPixelTargetFind: true,
      enablePointerEvents: true,
      renderOnAddRemove: false,
      // Selections are made by lasso.
      selection: false,
      preserveObjectStacking: true,
      defaultCursor: 'crosshair',
    } as fabric.ICanvasOptions)
    this.calcViewportBoundaries()
  }

  get objects(): readonly PaintObject[] {
    return this._objects
  }

  get lifted(): PaintObject[] {
    return this.getActiveObjects() as PaintObject[]
  }

  /** Puts the pieces of an object in its place, without telling anybody. */
  exchange(object: PaintObject, pieces: PaintObject[]) {
    this._objects.splice(this._objects.indexOf(object), 1, ...pieces)
    for (const piece of pieces) this.adopt(piece)
  }

  /** Nobody is told, and nothing is drawn. */
  replaceObjects(objects: PaintObject[]) {
    this._objects = objects
    for (const object of objects) if (object.canvas !== this) this.adopt(object)
  }

  toTop(objects: PaintObject[]) {
    this._objects = [...this._objects.filter((object) => !objects.includes(object)), ...objects]
  }

  /** The records of all objects; those of a selection as they lie on the canvas. */
  toRecords(): PaintRecord[] {
    const selection = this.getActiveObject()
    const lifted = new Set(selection?.type === 'activeSelection' ? this.lifted : [])
    return this._objects.map((object) => (lifted.has(object) ? recordOutsideOf(selection!, object) : object.toRecord()))
  }

  // Drawing

  /** Draws the part of the lower canvas that objects cover anew; with `exclude` without them. */
  clipRender(objects: readonly PaintObject[], { exclude = false } = {}) {
    if (objects.length) this.renderArea(joinBoxes(objects.map(boxOf)), exclude ? objects : [])
  }

  renderArea(area: Box, without: readonly PaintObject[] = []) {
    const hidden = new Set([...without, ...this.lifted])
    const shown = this._objects.filter((object) => !hidden.has(object) && boxesMeet(boxOf(object), area))
    this.calcViewportBoundaries()
    this.redrawArea(this.contextContainer, area, (context) => {
      for (const object of shown) object.render(context)
    })
  }

  /** Empties an area of the scene on one of the canvases and lets `draw` fill it, in scene coordinates. */
  redrawArea(context: CanvasRenderingContext2D, area: Box, draw: (context: CanvasRenderingContext2D) => void) {
    const { left, top, right, bottom } = this.toPixels(area)
    context.save()
    context.beginPath()
    context.rect(left, top, right - left, bottom - top)
    context.clip()
    context.clearRect(left, top, right - left, bottom - top)
    context.transform(...(this.viewportTransform as SixNumbers))
    draw(context)
    context.restore()
  }

  /** Draws just these objects. */
  pureRenderCanvas(context: CanvasRenderingContext2D, objects: readonly PaintObject[]) {
    this.calcViewportBoundaries()
    context.save()
    context.transform(...(this.viewportTransform as SixNumbers))
    for (const object of objects) object.render(context)
    context.restore()
  }

  /** Draws all objects, also what lies outside of the view, wherever the context puts the scene. */
  renderEverything(context: CanvasRenderingContext2D) {
    this.skipOffscreen = false
    for (const object of this._objects) object.render(context)
    this.skipOffscreen = true
  }

  /** Draws the selection and its handles on the top canvas. */
  renderLifted() {
    this.clearContext(this.contextTop)
    this.pureRenderCanvas(this.contextTop, this.lifted)
    this.drawControls(this.contextTop)
  }

  renderAll() {
    super.renderAll()
    if (this.lifted.length) this.renderLifted()
    return this
  }

  requestRenderAll() {
    if (!this.isMovingSelection) return super.requestRenderAll()
    this.renderLifted()
    return this
  }

  drawControls(context: CanvasRenderingContext2D) {
    if (context === this.contextTop) super.drawControls(context)
  }

  /** Objects learn their place in the view only when they are selected: nothing else asks for it. */
  setViewportTransform(matrix: Matrix) {
    this.viewportTransform = matrix
    this.calcViewportBoundaries()
    this.getActiveObject()?.setCoords()
    return this as never
  }

  _chooseObjectsToRender() {
    const lifted = new Set(this.lifted)
    return lifted.size ? this._objects.filter((object) => !lifted.has(object)) : this._objects
  }

  /** A fresh top canvas. After a long stroke the old one is slow to draw on. */
  optimizeCanvasLongPaint() {
    const old = this.upperCanvasEl
    const fresh = old.cloneNode() as HTMLCanvasElement
    this.removeListeners()
    old.replaceWith(fresh)
    this.upperCanvasEl = fresh
    const context = fresh.getContext('2d')!
    context.setTransform(this.contextTop.getTransform())
    this.contextTop = context
    this._initEventListeners()
    if (this.lifted.length) this.renderLifted()
  }

  private adopt(object: PaintObject) {
    object.canvas = this
    object.setCoords(true)
  }

  /** The pixels of the canvas element that show an area of the scene, as whole ones in the page's own measure. */
  private toPixels({ left, top, right, bottom }: Box): Box {
    const corners = [
      { x: left, y: top },
      { x: right, y: bottom },
    ]
    // The soft edge of a line reaches into the next pixel.
    const view = growBox(boxAround(corners.map((corner) => mapPoint(corner, this.viewportTransform))), 1)
    const scale = this.getRetinaScaling()
    return {
      left: Math.floor(view.left * scale) / scale,
      top: Math.floor(view.top * scale) / scale,
      right: Math.ceil(view.right * scale) / scale,
      bottom: Math.ceil(view.bottom * scale) / scale,
    }
  }

  /** Only the selection reacts to the pointer. */
  findTarget(event: Event, skipGroup = false) {
    return this.getActiveObject() ? super.findTarget(event, skipGroup) : undefined
  }

  // The library's own handling of the pointer, which moves, scales and turns the selection

  __onMouseDown(event: Event) {
    this.whileMovingSelection(() => super.__onMouseDown(event))
  }
  __onMouseMove(event: Event) {
    this.whileMovingSelection(() => super.__onMouseMove(event))
  }
  __onMouseUp(event: Event) {
    this.whileMovingSelection(() => super.__onMouseUp(event))
  }

  private whileMovingSelection(handle: () => void) {
    const { isDrawingMode } = this
    this.isMovingSelection = true
    this.isDrawingMode = false
    try {
      handle()
    } finally {
      this.isMovingSelection = false
      this.isDrawingMode = isDrawingMode
    }
  }
}

/** The record of an object that is held relative to a selection, as if it lay on the canvas itself. */
function recordOutsideOf(selection: fabric.Object, object: PaintObject): PaintRecord {
  const { angle, flipX, flipY, left, top, scaleX, scaleY, skewX, skewY, group } = object
  object.group = undefined
  fabric.util.addTransformToObject(object, selection.calcTransformMatrix())
  const record = object.toRecord()
  object.group = group
  object.set({ angle, flipX, flipY, left, top, scaleX, scaleY, skewX, skewY })
  return record
}
