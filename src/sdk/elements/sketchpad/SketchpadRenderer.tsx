import { useEffect, useLayoutEffect, useReducer, useRef } from 'react'
import { recordStep } from '../../editing/history/recordStep'
import { orvuDepsContainer } from '../../kernel/di/container'
import { useService } from '../../kernel/di/useService'
import { IMaskService } from '../../kernel/ids/IMaskService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { uuid } from '../../kernel/utils/uuid'
import type { Point } from '../../model/PositionInfo'
import { paintLine, paintLines } from './inkPainting'
import './Sketchpad.css'
import { inkPointerEvents, sketchpadEvents } from './sketchpadEvents'
import type { InkChunk, InkStyle, SketchpadModel } from './SketchpadModel'

interface Stroke {
  pointerId: number
  id: string
  points: Point[]
  style: InkStyle
}

/** The canvas on which the teacher writes. It takes the pointer only while pen or eraser is the active tool. */
export function SketchpadRenderer({ model }: { model: SketchpadModel }) {
  const sketchpadService = useService(ISketchpadService)
  const canvas = useRef<HTMLCanvasElement>(null)
  const cursor = useRef<HTMLDivElement>(null)
  const stroke = useRef<Stroke>()
  /** The stored lines that the canvas shows. */
  const shown = useRef<InkChunk[]>()
  const { width, height, ratio } = useSlideSize()

  const tool = sketchpadService.getSketchpadData('toolType')
  const isErasing = tool === 'eraser'
  /** For a press that comes before the view is drawn for a new tool. */
  const isEraserActive = () => sketchpadService.getSketchpadData('toolType') === 'eraser'
  const takesPointer = sketchpadService.getSketchpadData('needSketchpad') && (tool === 'pen' || isErasing)
  const eraser = model.data.getIn('eraserStyle') ?? sketchpadService.getSketchpadData('eraserStyle')

  const lines = model.data.getIn('allLines')
  useLayoutEffect(() => {
    shown.current = undefined
  }, [width, height, ratio])
  useLayoutEffect(() => {
    if (shown.current === lines) return
    const context = canvas.current!.getContext('2d')!
    context.setTransform(ratio, 0, 0, ratio, 0, 0)
    context.clearRect(0, 0, width, height)
    paintLines(context, lines, model.data.getIn('lineStyles'))
    shown.current = lines
  }, [model, lines, width, height, ratio])

  const toSlide = ({ clientX, clientY }: React.PointerEvent): Point => {
    const box = canvas.current!.getBoundingClientRect()
    return { x: ((clientX - box.x) * width) / box.width, y: ((clientY - box.y) * height) / box.height }
  }
  const moveCursor = (event: React.PointerEvent) => {
    const { x, y } = toSlide(event)
    if (cursor.current)
      cursor.current.style.transform = `translate(${x - eraser.width / 2}px, ${y - eraser.height / 2}px)`
  }

  const paintNew = ({ points, style }: Stroke, from: number, isEnd = false) =>
    paintLine(canvas.current!.getContext('2d')!, points, style, { from, isEnd })

  const begin = (event: React.PointerEvent<HTMLCanvasElement>) => {
    if (stroke.current || event.button !== 0) return
    inkPointerEvents.down.fire(event.nativeEvent)
    event.currentTarget.setPointerCapture(event.pointerId)
    const { color, opacity, strokeWidth } = sketchpadService.getSketchpadData('penStyle')
    const style: InkStyle = isEraserActive()
      ? { globalCompositeOperation: 'destination-out', eraserSize: eraser }
      : { color, strokeWidth, opacity: opacity || 1, globalCompositeOperation: 'source-over' }
    stroke.current = { pointerId: event.pointerId, id: uuid(), points: [toSlide(event)], style }
    paintNew(stroke.current, 0)
    if (!style.eraserSize) sketchpadEvents.startDraw.fire()
  }

  const go = (event: React.PointerEvent) => {
    moveCursor(event)
    const current = stroke.current
    if (current?.pointerId !== event.pointerId) return
    inkPointerEvents.move.fire(event.nativeEvent)
    const from = current.points.length
    const point = toSlide(event)
    current.points.push(point)
    paintNew(current, from)
    if (current.style.eraserSize) maskService()?.updatePos(point)
  }

  const end = (event: React.PointerEvent) => {
    const current = stroke.current
    if (current?.pointerId !== event.pointerId) return
    inkPointerEvents.up.fire(event.nativeEvent)
    stroke.current = undefined
    const last = toSlide(event)
    current.points.push(last)
    paintNew(current, current.points.length - 1, true)
    if (current.style.eraserSize) maskService()?.resetPos(last)
    else sketchpadEvents.stopDraw.fire()
    recordStep(() => model.addLine([{ lId: current.id, points: current.points, isEnd: true }], current.style))
    // It's on the canvas already.
    shown.current = model.data.getIn('allLines')
  }

  return (
    <div className="orvu-ink" style={{ width, height }}>
      <canvas
        ref={canvas}
        id={model.id}
        className={`orvu__sektchpad ${takesPointer ? 'orvu-ink-taking' : ''}`}
        width={Math.round(width * ratio)}
        height={Math.round(height * ratio)}
        data-orvu-cursor={isErasing ? 'none' : 'crosshair'}
        onPointerDown={begin}
        onPointerMove={go}
        onPointerUp={end}
        onPointerCancel={end}
      />
      {takesPointer && isErasing && (
        <div ref={cursor} className="orvu__cursor-eraser" style={{ width: eraser.width, height: eraser.height }} />
      )}
    </div>
  )
}

/** What covers masked elements is rubbed away too, where masks are played. */
function maskService() {
  return orvuDepsContainer.isBound(IMaskService) ? orvuDepsContainer.get(IMaskService) : undefined
}

/** The current slide in its own units, and the dots of the screen for each of them. */
function useSlideSize() {
  const slideService = useService(ISlideService)
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    const subscriptions = [slideService.onSlideZoomChange(redraw), slideService.onSlideSizeChange(redraw)]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [slideService])
  const ratio = (slideService.getScaleRatio() || 1) * (window.devicePixelRatio || 1)
  return { ...slideService.getSize(), ratio }
}
