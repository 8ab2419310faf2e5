/*
 * Runs one drawing from the first press to the finished figure. Pointer events become snapped
 * slide points, a painter for the chosen type collects them and says when the figure is complete,
 * and the canvas and tip are redrawn along the way. What the drawing binds or opens is kept in one
 * store, so that a single dispose undoes it. A finished drawing turns the collected points into an
 * element; one that is given up just ends.
 */
import { debounce } from 'lodash-es'
import { insertElements } from '../../../editing/slide/insertElements'
import { DisposableStore } from '../../../kernel/base/Disposable'
import type { Point } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { II18ner } from '../../../kernel/ids/II18ner'
import { IStageEventService } from '../../../kernel/ids/IStageEventService'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import { adaptContext } from '../../../kernel/utils/canvasContext'
import { getEventPoint } from '../../../kernel/utils/eventPoints'
import { holdBackContextMenu } from '../holdBackContextMenu'
import { geometryElementCreator } from '../records/geometryElementCreator'
import { GeometryType } from '../records/geometryRecords'
import { CirclePainter } from './CirclePainter'
import { GeometryDrawTip } from './GeometryDrawTip'
import { GeometryFinishBar } from './GeometryFinishBar'
import type { GeometryPainter, Measures } from './GeometryPainter'
import { LinePainter } from './LinePainter'
import { newFigure } from './newFigure'
import { PolygonPainter } from './PolygonPainter'
import { snapPoint } from './snapPoint'

const ZOOM_END_MS = 100

function painterFor(type: GeometryType, isEditMode: boolean): GeometryPainter {
  if (type === GeometryType.Line) return new LinePainter()
  // Outside edit mode a single click makes a whole circle; in edit mode a second point is needed.
  return type === GeometryType.Polygon ? new PolygonPainter() : new CirclePainter(!isEditMode)
}

/**
 * Lets the pointer draw one figure on a canvas that covers the current slide. `onEnd` is called when the figure is
 * complete or given up; a complete one is then added to the slide. The result ends the drawing without a figure.
 */
export function drawOnSlide(canvas: HTMLCanvasElement, type: GeometryType, onEnd: () => void): () => void {
  const { historyService, slideService, stageService } = serviceAccessor
  const stageEventService = orvuDepsContainer.get(IStageEventService)
  const isEditMode = serviceAccessor.configService.isEditMode()
  const painter = painterFor(type, isEditMode)
  const context = canvas.getContext('2d')!
  const drawing = new DisposableStore()
  let pointer: Point | undefined
  // Tells a drag from a click: a press clears it and a move sets it.
  let hasMoved = false

  const fitCanvas = () => {
    // As many dots as the page shows of the slide.
    const scale = slideService.getScaleRatio()
    const { width, height } = slideService.getSize()
    // Setting the size clears the canvas and resets its transform, so the scale below doesn't pile
    // up, but the caller has to paint again. At scale 0.5 a slide 1280 wide sets a width of 640,
    // while the painters go on in slide units.
    canvas.width = width * scale
    canvas.height = height * scale
    adaptContext(canvas)
    context.scale(scale, scale)
  }
  const paint = (): Measures | undefined => {
    const { width, height } = slideService.getSize()
    context.clearRect(0, 0, width, height)
    return pointer && painter.keyPoints.length > 0 ? painter.paint(context, pointer) : undefined
  }
  /** The end of a touch has no place, so the last one counts. */
  const follow = (event: MouseEvent | TouchEvent): Point => {
    const { x, y } = slideService.getEventPointInSlide(event)
    // Snaps against the points set so far, so it has to run before the painter adds the new one. A
    // release within reach of the first point gives back that very object, by which the polygon
    // knows that it is closed.
    if (!pointer || !Number.isNaN(x + y)) pointer = snapPoint({ x, y }, painter.keyPoints)
    return pointer
  }

  // Gives up the figure: the points collected so far are dropped.
  const end = () => {
    drawing.dispose()
    onEnd()
  }
  // Unbinds and removes the drawing element before the new one is inserted. The painter still
  // holds its points then. With fewer than two of them `newFigure` gives nothing and the drawing
  // ends without a figure.
  const finish = () => {
    end()
    const figure = newFigure(type, painter.keyPoints)
    if (figure) insertElements(geometryElementCreator(figure))
  }

  const press = (event: MouseEvent | TouchEvent) => {
    event.stopPropagation()
    // Else the browser makes a click of the mouse out of a touch.
    event.preventDefault()
    // The right button completes the figure from the points already set; the side to the pointer
    // isn't added. A polygon with two points becomes a line.
    if ('button' in event && event.button === 2) {
      holdBackContextMenu()
      finish()
      return
    }
    hasMoved = false
    painter.press(follow(event))
    paint()
  }
  const move = (event: MouseEvent | TouchEvent) => {
    hasMoved = true
    // Without a point `paint` gives no measures, and `measureText` would throw on undefined.
    if (painter.keyPoints.length === 0) return
    follow(event)
    GeometryDrawTip.draw(getEventPoint(event), measureText(paint()!))
  }
  const release = (event: MouseEvent | TouchEvent) => {
    // The release is heard on the whole window, so one that belongs to another element ends the
    // drawing with the points set so far.
    if (event.target !== canvas) finish()
    else if (painter.keyPoints.length > 0 && painter.release(follow(event), hasMoved)) finish()
    else paint()
  }

  fitCanvas()
  // Waits until the zoom has rested for 100 ms. A pending call is cancelled on dispose, else it
  // would paint after the end.
  const refit = debounce(() => {
    fitCanvas()
    paint()
  }, ZOOM_END_MS)
  const unbind = [
    bindEvents(canvas, {
      mousedown: { handler: press },
      touchstart: { handler: press, options: { passive: false } },
    }),
    bindEvents(window, {
      mousemove: { handler: move },
      touchmove: { handler: move, options: { passive: true } },
      mouseup: { handler: release },
      touchend: { handler: release },
    }),
    () => refit.cancel(),
    GeometryDrawTip.remove,
    () => stageEventService.enableBlackDBClick(),
  ]
  for (const dispose of unbind) drawing.add({ dispose })
  drawing.add(slideService.onSlideZoomChange(refit))
  drawing.add(stageService.beforeSlideSwitch(end))
  drawing.add(stageService.onReset(end))
  // Undone by the last entry of `unbind`.
  stageEventService.disableBlackDBClick()
  drawing.add(historyService.giveUpByUndo(end))
  // The bar does the same as the right button.
  if (type === GeometryType.Polygon && !isEditMode) {
    const bar = stageService.addUtilSlot(GeometryFinishBar, { onFinish: finish })
    drawing.add({ dispose: () => bar.remove() })
  }
  // Unlike `end`, this doesn't call `onEnd`.
  return () => drawing.dispose()
}

function measureText(measures: Measures): string {
  const text = (key: string) => orvuDepsContainer.get(II18ner).formatMessage(`geometry:draw_tip_${key}`)
  // Each key picks its own text, so `{ angle: 30, length: 99.6 }` shows the angle text with 30 and
  // the length text with 100. A new measure needs a `draw_tip_` text.
  return Object.entries(measures)
    .map(([key, value]) => `${text(key)} ${Math.round(value)}`)
    .join(' ')
}
