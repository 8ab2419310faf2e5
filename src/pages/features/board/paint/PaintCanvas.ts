/*
 * Joins the parts of one writing surface. Pointer input draws on the layer with the current brush,
 * and the layer's events, handled in listen(), drive the eraser's indicator, the selection, the
 * view and the worker's geometry. Methods that add, remove or replace objects change the layer
 * first and then bring geometry.copy up to date, directly or through 'event:data-change', because
 * erasing and selecting rely on the worker. A selection is lifted off the canvas, so steps that
 * need the objects in their places call resetTopCanvas() first. A pure canvas has neither input
 * nor worker, and its object and data methods still work.
 */
import type { Size } from '@shared/geometry'
import type { fabric } from 'fabric'
import { type PaintBrush, PaintBrushMode } from './brush/PaintBrush'
import { tintPicture } from './brush/tintPicture'
import { exchangeHorizontal } from './data/exchangeHorizontal'
import { exportImage, type ImageRequest } from './data/exportImage'
import { fromRecord, loadRecords } from './data/loadRecords'
import type { PaintSnapshot, PathCommand } from './data/PaintRecord'
import { createPicture, type PaintImageOptions, paintImage } from './data/pictures'
import { getRoamImage } from './data/roamImage'
import { rotatePaint } from './data/rotatePaint'
import { EraserIndicator, type EraserListener } from './erase/EraserIndicator'
import { fitEraserSize } from './erase/eraserSize'
import type { EraseStatus } from './erase/EraseRun'
import { type GetTouchBoardConfig, PaintEraserGesture } from './erase/PaintEraserGesture'
import type { Point } from './geometry/Point'
import { PaintInput, type Touch } from './input/PaintInput'
import type { PinchStep } from './input/Pinch'
import { LostContent } from './layer/LostContent'
import { PaintLayer } from './layer/PaintLayer'
import { newObjectId, type PaintObject } from './layer/PaintObject'
import { PaintPicture, type PictureElement, type PictureOptions } from './layer/PaintPicture'
import { PaintStroke, type StrokeOptions } from './layer/PaintStroke'
import { PaintSelection } from './selection/PaintSelection'
import { limitScale, PaintView } from './view/PaintView'
import { StrokeGeometry } from './worker/StrokeGeometry'

export interface PaintCanvasOptions {
  /** Id of the page's canvas element. */
  canvasId?: string
  /** Used instead of looking for `canvasId`. */
  canvasElement?: HTMLCanvasElement
  /** In the page's pixels; by default as large as the page's body. */
  width?: number
  height?: number
  /** Behind the canvas. */
  backgroundColor?: string
  /** Without a worker nothing can be erased or selected. */
  openWorker?: boolean
  /** Only the canvas: nothing can be drawn with the pointer. */
  isPureCanvas?: boolean
  /** A line down the middle, for a board of two halves. */
  doubleMode?: boolean
  /** Two fingers zoom and move the view. */
  openRoam?: boolean
  /** Several fingers draw at once. */
  concurrentFinger?: boolean
  /**
   * Lets several fingers draw just as concurrentFinger does, but without the LostContent check
   * that comes with that one.
   */
  parallelDraw?: boolean
  /** A palm erases whatever the mode. */
  handErase?: boolean
  /** Where the canvas can be found as `paint`, for a look from the console. */
  global?: object
}

/**
 * Taken when setBrushMode gets no argument, as in the constructor.
 */
const defaultBrush: PaintBrush = { color: 'red', width: 10, mode: PaintBrushMode.Pencil }
const lassoLine = { color: '#1c48aa', width: 5 }
/**
 * Spread into a new array at each use, so that no canvas holds this shared one as its transform.
 */
const identity = [1, 0, 0, 1, 0, 0]

/** One page to write on: pen, eraser, lasso and pictures. */
export class PaintCanvas {
  readonly canvas: PaintLayer
  /**
   * Changes as soon as a brush is asked for, so while a pattern's picture loads it is ahead of the
   * brush that input still draws with. getEraseData goes by this one.
   */
  currentBrushMode = PaintBrushMode.Pencil
  private readonly selection: PaintSelection
  private readonly view: PaintView
  /**
   * Undefined on a pure canvas, which is why the methods below reach it with a check and then do
   * nothing.
   */
  private readonly input: PaintInput | undefined
  private readonly lostContent: LostContent | undefined
  /**
   * Comes with openWorker, and stays even if the worker itself can't be started.
   */
  private indicator: EraserIndicator | undefined
  /** None without a worker. */
  private geometry: StrokeGeometry | undefined
  private getTouchBoardConfig: GetTouchBoardConfig | undefined
  /**
   * The config asked for last, compared by identity to notice that a newer call has overtaken a
   * loading picture.
   */
  private latestBrush: PaintBrush | undefined

  constructor(readonly option: PaintCanvasOptions) {
    const { width, height } = { ...bodySize(), ...option }
    this.canvas = new PaintLayer(option.canvasElement ?? option.canvasId!, { width, height })
    this.selection = new PaintSelection(this.canvas)
    this.view = new PaintView(this.canvas, this.selection)
    // What follows is for drawing by hand: a pure canvas gets no listeners, no decoration and no
    // global `paint`.
    if (option.isPureCanvas) return

    const { concurrentFinger, parallelDraw, openRoam } = option
    this.input = new PaintInput(this.canvas, {
      isConcurrent: Boolean(concurrentFinger || parallelDraw),
      canRoam: Boolean(openRoam),
      isPaintAllowed: true,
    })
    this.input.getEraseData = (touch) => this.getEraseData(touch)
    if (concurrentFinger) this.lostContent = new LostContent(this.canvas, () => this.geometry?.resetEraseStatus())
    // Has to come before listen(), which takes the indicator from its field once. Started later,
    // the eraser would never be shown.
    if (option.openWorker) this.startWorker()
    // Even the default pencil passes an await, so the brush is set and 'event:brushModeChange'
    // fired only after the constructor has returned. Whoever subscribes right after construction
    // still hears it.
    void this.setBrushMode()
    this.decorate()
    this.listen()
    Object.assign(option.global ?? globalThis, { paint: this })
  }

  dispose() {
    this.input?.dispose()
    this.lostContent?.dispose()
    this.geometry?.dispose()
    this.view.dispose()
    // Last, because the parts above were built on this canvas and may still need it while they let
    // go.
    this.canvas.dispose()
  }

  // Brushes

  /** A pattern's picture has to load first; when it doesn't, the brush before it stays. */
  async setBrushMode(config: PaintBrush = defaultBrush) {
    this.currentBrushMode = config.mode
    this.latestBrush = config
    const brush = await this.prepareBrush(config)
    // Meanwhile the user may have taken another one.
    if (this.latestBrush !== config) return
    // The picture is ready by now, so input never gets a half-prepared brush. On a pure canvas the
    // event below is fired all the same.
    if (this.input) this.input.brush = brush
    this.switchDrawingMode(true)
    // A lasso needs its selection to stay lifted; with the other modes it goes back before they
    // draw.
    if (brush.mode !== PaintBrushMode.Select) this.resetTopCanvas()
    this.canvas.fire('event:brushModeChange', brush)
  }

  /**
   * Mode and picture stay. A missing colour keeps the present one, but a missing width or height
   * becomes 1: after { color: 'rgb(0,0,255)' } alone, a line of width 10 is 1 wide.
   */
  setBrushStyle({ color, width = 1, height = 1 }: Pick<PaintBrush, 'color' | 'width' | 'height'>) {
    if (this.input) this.input.brush = { ...this.input.brush, ...(color && { color }), width, height }
  }

  getDrawingBrush = () => this.input?.brush

  /**
   * Also called by setBrushMode, so taking a brush turns drawing on again after it was switched
   * off here.
   */
  switchDrawingMode(isOn: boolean) {
    this.canvas.isDrawingMode = isOn
  }

  setAllowPaint(isAllowed: boolean) {
    if (this.input) this.input.options.isPaintAllowed = isAllowed
  }

  setMultiFingers(isOn: boolean) {
    if (this.input) this.input.options.isConcurrent = isOn
  }

  openCanvasRoam(isOn: boolean) {
    if (this.input) this.input.options.canRoam = isOn
  }

  initGetTouchBoardConfigFunction(getConfig: GetTouchBoardConfig) {
    this.getTouchBoardConfig = getConfig
  }

  registerEraserPath(listener: EraserListener) {
    // Without openWorker there is no indicator, and the listener is dropped rather than kept for
    // later.
    if (this.indicator) this.indicator.onSwitchErase = listener
  }

  // Pointers that don't press on the canvas itself

  handlePaintPointerDown = (event: PointerEvent) => void this.input?.pointerDown(event)
  handlePaintPointerMove = (event: PointerEvent) => void this.input?.pointerMove(event)
  handlePaintPointerUp = (event: PointerEvent) => void this.input?.pointerUp(event)

  /**
   * Starts a stroke with a brush of its own and leaves the current one as it is. An eraser takes
   * its colour from the background and a fitted size; other types borrow the picture of the
   * current brush. Move and up must use the same id to continue and end this stroke.
   */
  onMouseDown(point: PaintInputPoint) {
    const { type, color = '#fff', width = 1, height = 1 } = point
    const { brush: pattern } = this.input?.brush ?? {}
    const brush =
      type === PaintBrushMode.Erase ? this.eraserOf(point) : { mode: type, color, width, height, brush: pattern }
    this.input?.down(pointerOf(point), rounded(point), brush)
  }
  onMouseMove = (point: PaintInputPoint) => this.input?.move(pointerOf(point), [rounded(point)])
  onMouseUp = (point: Pick<PaintInputPoint, 'id'>) => void this.input?.up(pointerOf(point))

  // Objects

  getObjects = () => this.canvas.objects
  renderAll = () => void this.canvas.renderAll()

  /**
   * With resetsView false the zoom and position stay, as importPaintData wants it when it clears
   * before painting a picture.
   */
  clear(resetsView = true) {
    this.canvas.clear()
    this.geometry?.copy.reset()
    if (resetsView) this.canvas.setViewportTransform([...identity])
    this.canvas.optimizeCanvasLongPaint()
    this.canvas.renderAll()
  }

  /** Pictures stay. */
  clearPath() {
    const strokes = this.canvas.objects.filter(({ type }) => type === 'path')
    // With pictures alone on the canvas nothing happens, and the view isn't reset either.
    if (!strokes.length) return
    this.canvas.discardActiveObject()
    this.canvas.remove(...strokes)
    this.geometry?.copy.reset()
    this.canvas.setViewportTransform([...identity])
    this.canvas.optimizeCanvasLongPaint()
    this.canvas.renderAll()
  }

  removeElementsById(ids: string[]) {
    // A filter and not a find, since several objects can share an id: the pieces of a stroke cut
    // by exchangeHorizontal do. Unknown ids are ignored.
    const objects = this.canvas.objects.filter(({ id }) => ids.includes(id))
    this.canvas.clipRender(objects, { exclude: true })
    this.canvas.remove(...objects)
    if (objects.length) this.geometry?.copy.remove(objects)
  }

  toTop(objects: PaintObject[]) {
    this.canvas.toTop(objects)
  }

  setVisible(object: PaintObject, isVisible: boolean) {
    object.set('visible', isVisible)
  }

  createPathObject(path: PathCommand[] | string, style: StrokeOptions): PaintStroke {
    const stroke = new PaintStroke(path, style)
    this.addAlone(stroke)
    return stroke
  }

  // Selection

  getActiveObject = () => this.canvas.getActiveObject()
  getActiveObjects = () => this.canvas.lifted
  createSelectObjects = (objects: PaintObject[]) => this.selection.activate(objects)
  renderElementToTopCanvas = (object: PaintObject) => this.selection.renderSelectObjectsToTopCanvas([object])
  rerenderSelectObject = () => this.canvas.renderLifted()
  /** Puts the selection back where it now lies. */
  resetTopCanvas = () => this.selection.putBack()
  clearSelect = () => this.selection.clear()
  setColor = (color: string) => this.selection.setColor(color)

  /** Deletes the selection and returns its ids. */
  removeElement(): string[] {
    // The worker's copy must lose these too, or it would go on answering for strokes that are
    // gone.
    const removed = this.selection.remove()
    if (removed.length) this.geometry?.copy.remove(removed)
    return removed.map(({ id }) => id)
  }

  /** Copies the selection, a little further down and to the right. */
  clone(): PaintObject[] {
    // Read before the selection is put back, while it is still known what was selected. The
    // records are made afterwards, from the objects in their final places: one at left 100, top 40
    // gets a copy at 150, 90 with a new id.
    const selected = this.canvas.lifted
    this.resetTopCanvas()
    const clones = selected.map((object) => {
      const record = object.toRecord()
      return fromRecord({ ...record, id: newObjectId(), left: record.left + 50, top: record.top + 50 })
    })
    // One by one, so each copy is drawn and announced with its own 'event:data-change'.
    for (const clone of clones) this.addAlone(clone)
    return clones
  }

  // View

  limitScale = limitScale
  pinchPanToRender = (step: PinchStep) => this.view.pinchPanToRender(step)
  zoomEventToRender = (point: Point, factor: number, render?: boolean) =>
    this.view.zoomEventToRender(point, factor, render)
  moveEvent = (by: Point, render?: boolean) => this.view.moveEvent(by, render)
  resetView = (size: Size) => this.view.resetView(size)
  resetScale = (zoom: number, point: Point, offset: Point) => this.view.resetScale(zoom, point, offset)

  /** Makes the canvas as large as the page's body again. */
  resetResize() {
    this.setCanvasSize(bodySize())
  }

  setCanvasSize(size: Size) {
    this.canvas.setDimensions(size)
  }

  changeWrapperBgColor(color: string) {
    // The option is more than a record of the start: the background getter reads it for the
    // eraser's colour and for exported pictures, so it has to change along with the wrapper.
    this.option.backgroundColor = color
    this.canvas.wrapperEl.style.background = color
  }

  // Data

  exportPaintData(request: { exportType: 'json'; option?: { clearSelect?: boolean } }): PaintSnapshot
  exportPaintData(request: ImageRequest): string | string[]
  exportPaintData({ exportType, option, ...request }: JsonRequest | ImageRequest) {
    // Before either kind of export, so that the objects are back on the canvas when it is read.
    if (option?.clearSelect) this.resetTopCanvas()
    if (exportType === 'image') return exportImage(this.canvas, this.background, { exportType, option, ...request })
    if (!option?.clearSelect) return this.exportSnapShoots()
    return { objs: { objects: this.canvas.toRecords() } }
  }

  /** What is on the canvas, a selection where it lies now, and the view. */
  exportSnapShoots(): PaintSnapshot {
    // The transform is copied, so a stored snapshot doesn't follow later moves of the view.
    return { objs: { objects: this.canvas.toRecords() }, vpt: [...this.canvas.viewportTransform] }
  }

  /**
   * Takes three kinds of data. A picture is painted, after clearing if asked; a snapshot goes
   * through loadSnapshot; a bare array of objects is added to what is there or, with isExchange,
   * has its halves swapped and then replaces everything.
   */
  importPaintData(request: ImportRequest) {
    if (request.importType === 'image') {
      const { paintData, option = {} } = request
      if (option.clear) this.clear(false)
      // Without paintData an image request with `clear` merely empties the canvas.
      if (paintData) paintImage(this.canvas, paintData, option)
    } else if (!Array.isArray(request.paintData)) this.loadSnapshot(request.paintData)
    else if (request.option?.isExchange) this.exchangeHorizontal(request.paintData)
    else {
      this.canvas.add(...request.paintData)
      // These objects don't pass through addAlone, so the worker's copy and the drawing are
      // brought up to date here, once for the whole array.
      this.geometry?.copy.updateWorkerData()
      this.canvas.renderAll()
    }
  }

  getRoamImage = () => [getRoamImage(this.canvas, this.background)]

  /** Shows a picture or video of the page. Without such an element nothing happens. */
  addImage(options: PictureOptions): PaintPicture | undefined {
    const picture = createPicture(this.canvas, options)
    if (picture) this.addAlone(picture)
    return picture
  }

  setObjectElementById(id: string, element: PictureElement) {
    const picture = this.canvas.objects.find((object) => object.id === id)
    // An unknown id or the id of a stroke is ignored.
    if (picture instanceof PaintPicture) picture.setElement(element as HTMLImageElement)
  }

  updateImage({ id, image, ...fields }: { id: string; image?: HTMLImageElement; [field: string]: unknown }) {
    const picture = this.canvas.objects.find((object) => object.id === id)
    // The fields are set on whatever object has the id, a stroke included; only a new source needs
    // a picture. Its drawing is requested in the callback, as the source has to load first.
    picture?.set(fields)
    if (image?.src && picture instanceof PaintPicture) picture.setSrc(image.src, () => this.canvas.requestRenderAll())
  }

  rotatePaint(angle: number) {
    // Rotation reads the objects from the canvas, so a selection has to be back among them.
    this.resetTopCanvas()
    this.replaceAll(rotatePaint(this.canvas, angle))
  }

  /**
   * The result replaces everything on the canvas, even when `objects` holds only a part of it or
   * comes from elsewhere.
   */
  exchangeHorizontal(objects: readonly PaintObject[] = this.canvas.objects) {
    this.resetTopCanvas()
    // The midline is half the canvas width in the page's pixels, which equals the scene's
    // coordinates only in an unmoved, unscaled view. On a canvas 1000 wide a picture centred at x
    // = 200 then moves 500 to the right.
    this.canvas.setViewportTransform([...identity])
    this.replaceAll(exchangeHorizontal(objects, this.canvas.getWidth()))
  }

  private get background() {
    // Erasing and exporting need a real colour, so white stands in when none is given. The wrapper
    // itself stays without a background in that case.
    return this.option.backgroundColor ?? '#fff'
  }

  /**
   * Returns a new object and leaves the caller's config alone. The order of the spreads decides:
   * an eraser's colour and fitted size win over the given ones, and a lasso keeps its own width
   * but accepts a colour. Only a pattern with a picture has to wait for loading, and it rejects if
   * that fails.
   */
  private async prepareBrush(config: PaintBrush): Promise<PaintBrush> {
    const { mode, color, brush } = config
    if (mode === PaintBrushMode.Erase) return { ...config, ...this.eraserOf(config) }
    if (mode === PaintBrushMode.Select) return { ...config, ...lassoLine, color: color ?? lassoLine.color }
    if (mode === PaintBrushMode.Pencil || !(brush?.url || brush?.image)) return { ...config }
    return { ...config, brush: { ...brush, imageBitmap: await tintPicture(brush, color) } }
  }

  private eraserOf(size: Partial<Size>): PaintBrush {
    return { mode: PaintBrushMode.Erase, color: this.background, ...fitEraserSize(size) }
  }

  /** The eraser that a palm stands for. */
  private getEraseData(touch: Touch): PaintBrush | undefined {
    // With handErase a palm erases in each mode; otherwise its size matters only while the eraser
    // is chosen. Undefined means that this touch is no eraser.
    if (!this.option.handErase && this.currentBrushMode !== PaintBrushMode.Erase) return undefined
    // New for each touch, so nothing measured for one finger or palm carries over to the next.
    const gesture = new PaintEraserGesture(this.getTouchBoardConfig)
    if (!gesture.OnIsEraserGestureByInputArgs(touch)) return undefined
    const size = gesture.generateEraseStyle(touch)
    return { mode: PaintBrushMode.Erase, color: this.background, ...size, brush: { drawImmediately: true } }
  }

  /**
   * Draws just the new object over what is there, which spares a full redraw. The event then makes
   * listen() schedule the update of the worker's copy and the check for lost content.
   */
  private addAlone(object: PaintObject) {
    this.canvas.add(object)
    this.canvas.pureRenderCanvas(this.canvas.contextContainer, [object])
    this.canvas.fire('event:data-change', { type: 'add' })
  }

  private replaceAll(objects: PaintObject[]) {
    this.canvas.replaceObjects(objects)
    // The objects were moved or newly made, and fabric finds and picks them by corner coordinates
    // that it doesn't recompute by itself.
    for (const object of objects) object.setCoords()
    this.geometry?.copy.reset()
    this.canvas.renderAll()
  }

  private loadSnapshot({ vpt, objs }: PaintSnapshot) {
    this.resetTopCanvas()
    // Set before the records load, so that what is added is drawn in the new view. A missing or
    // empty `vpt` keeps the present one.
    if (vpt?.length) this.canvas.setViewportTransform([...vpt])
    const { added, removed } = loadRecords(this.canvas, objs.objects ?? [])
    // Objects that were already there are still drawn as the old view had them.
    if (vpt?.length) this.canvas.renderAll()
    // The copy gets just the differences, not the whole canvas again.
    if (removed.length) this.geometry?.copy.remove(removed)
    this.geometry?.copy.send(added)
  }

  private startWorker() {
    // Outside the try, so the eraser is shown even if the worker fails. geometry then stays
    // undefined, and the calls to it are skipped.
    this.indicator = new EraserIndicator(this.canvas)
    try {
      this.geometry = new StrokeGeometry(this.canvas, {
        // The reply to getAreaIntersect, which 'path:select' sends: the lasso's path goes out
        // there and the selection comes back here.
        selected: (answer) => this.selection.select(answer),
        erased: () => this.lostContent?.openRequestRenderCheck(),
      })
    } catch {
      // Drawing works without a worker.
    }
  }

  private decorate() {
    const { wrapperEl, lowerCanvasEl } = this.canvas
    const { backgroundColor = '', doubleMode } = this.option
    wrapperEl.style.background = backgroundColor
    // Only what can have the focus hears keys.
    wrapperEl.tabIndex = -1
    wrapperEl.style.outline = 'none'
    wrapperEl.addEventListener('keyup', ({ key }) => {
      // Works on keyup while the wrapper has the focus; the removed ids are not passed on.
      if (key === 'Backspace') this.removeElement()
    })
    wrapperEl.addEventListener('contextmenu', (event) => event.preventDefault())
    if (!doubleMode) return
    const divider = document.createElement('div')
    divider.style.cssText =
      'position:absolute;left:50%;top:0;width:1px;height:100%;transform:translateX(-50%);border-left:8px dashed;z-index:0;pointer-events:none'
    // Before the canvas in the page, so that strokes lie over the line; it takes no pointer
    // events.
    lowerCanvasEl.before(divider)
  }

  private listen() {
    // Taken once, unlike geometry, which the listeners read from its field at the time of the
    // event.
    const { canvas, indicator, view } = this
    // The cast is for the types alone: fabric's event type doesn't describe the payloads of these
    // events.
    const on = <Payload>(event: string, listener: (payload: Payload) => void) =>
      canvas.on(event, listener as unknown as (event: fabric.IEvent) => void)

    const showEraser =
      (phase: 'down' | 'move') =>
      ({ eventData: { type, x, y, style } }: StrokeEvent) => {
        // These events come for all strokes, so pens are sorted out here.
        if (type === PaintBrushMode.Erase) indicator?.show(phase, { x, y }, style)
      }
    on('path:eventDown', showEraser('down'))
    on('path:eventMove', showEraser('move'))
    on<StrokeEvent>('path:eventUp', ({ eventData }) => {
      if (eventData.type === PaintBrushMode.Erase) indicator?.hide()
    })
    on<{ status: EraseStatus }>('path:erase:draw', ({ status }) => this.geometry?.handleErasePathChange(status))
    on<{ path: PathCommand[] }>('path:select', ({ path }) => {
      // The old selection returns first; the worker's answer for the new area arrives later and
      // lifts its own objects.
      this.resetTopCanvas()
      this.geometry?.getAreaIntersect(path)
    })
    on('path:beforeCreated', () => {
      const option = { useCanvas: true }
      // Listeners to 'path:created' get the exported picture of the canvas as payload, not the
      // path object that fabric itself would send.
      canvas.fire('path:created', this.exportPaintData({ exportType: 'image', mode: 'pattern', option }) as never)
      canvas.optimizeCanvasLongPaint()
    })
    on('controls:cancel', () => {
      this.resetTopCanvas()
      this.geometry?.copy.updateWorkerDataSoon()
    })
    on<{ type: string; afterErase?: boolean }>('event:data-change', ({ type, afterErase }) => {
      // Changes marked afterErase don't update the copy from here. An added object still gets its
      // check for lost content below, whichever way it came.
      if ((type === 'add' || type === 'remove') && !afterErase) this.geometry?.copy.updateWorkerDataSoon()
      if (type === 'add') this.lostContent?.openRequestRenderCheck()
    })
    on<{ isOverTolerantTime: boolean }>('endEvent:end', ({ isOverTolerantTime }) => {
      if (isOverTolerantTime) canvas.optimizeCanvasLongPaint()
    })
    // Put back before the view moves, so that the selection is drawn with the rest during the
    // pinch.
    on('handEvent:pinchPanStart', () => this.resetTopCanvas())
    on<PinchStep>('handEvent:pinchPan', (step) => view.pinchPanToRender(step))
    on('handEvent:pinchPanEnd', () => view.endPinch())
  }
}

interface StrokeEvent {
  eventData: Point & { type: PaintBrushMode; style: Size }
}

/** Input by the name of a pointer, from elsewhere than this page's own pointers. */
export interface PaintInputPoint extends Point {
  id: string | number
  type: PaintBrushMode
  color?: string
  width?: number
  height?: number
}

interface JsonRequest {
  exportType: 'json'
  /** Puts a selection back first and leaves the view out. */
  option?: { clearSelect?: boolean }
}

type ImportRequest =
  | { importType: 'image'; paintData?: string; option?: PaintImageOptions }
  | { importType: 'json'; paintData: PaintSnapshot | PaintObject[]; option?: { isExchange?: boolean } }

/**
 * Measured at each call, so resetResize sees the present size. The page's body must exist by then.
 */
const bodySize = (): Size => ({ width: document.body.clientWidth, height: document.body.clientHeight })
/**
 * The ids 7 and '7' both give 'tSymbol-7' and so mean the same pointer.
 */
const pointerOf = ({ id }: Pick<PaintInputPoint, 'id'>) => `tSymbol-${id}`
const rounded = ({ x, y }: Point): Point => ({ x: Math.round(x), y: Math.round(y) })
