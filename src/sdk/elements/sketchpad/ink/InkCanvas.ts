import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import type { SketchpadModel } from '../SketchpadModel'
import type { InkPaintType, InkStyle } from './inkRecords'
import { InkStroke } from './InkStroke'
import { paintInkChunk } from './paintInkChunk'
import { loadBrushes, paintStoredLines, paintTypeOf } from './paintStoredLines'

/** The part of the slide, and of the space around it, that the canvas covers. In slide units. */
export interface InkLayout extends Rect {
  /** Dots of the canvas for each slide unit. */
  ratio: number
}

/** Keeps a slide's ink on a canvas: the lines in the model, and over them those under way. */
export class InkCanvas {
  private readonly context: CanvasRenderingContext2D
  private strokes = new Set<InkStroke>()
  /** Counts the repaints, of which only the latest may go on after waiting. */
  private repaints = 0
  /** To give the canvas before something is painted: most slides have no ink, and a canvas is as large as the screen. */
  private nextLayout?: InkLayout

  constructor(
    private canvas: HTMLCanvasElement,
    private model: SketchpadModel,
    private getSketchpadPaintType: () => InkPaintType,
  ) {
    this.context = canvas.getContext('2d')!
  }

  setLayout(layout: InkLayout) {
    this.nextLayout = layout
    this.canvas.width = 0
    void this.paintAll()
  }

  private layOut() {
    if (!this.nextLayout) return
    const { x, y, width, height, ratio } = this.nextLayout
    this.nextLayout = undefined
    this.canvas.width = Math.round(width * ratio)
    this.canvas.height = Math.round(height * ratio)
    this.context.setTransform(ratio, 0, 0, ratio, -x * ratio, -y * ratio)
  }

  /** Within this turn, unless a brush must be loaded first. */
  async paintAll() {
    const repaint = ++this.repaints
    const styles = this.model.data.getIn('lineStyles')
    const loading = loadBrushes(styles)
    if (loading) await loading
    if (repaint !== this.repaints) return
    const lines = this.model.data.getIn('allLines')
    if (lines.length > 0 || this.strokes.size > 0) this.layOut()
    this.clear()
    paintStoredLines(this.context, lines, styles, this.getSketchpadPaintType())
    for (const stroke of this.strokes) stroke.repaint(this.context)
  }

  begin(style: InkStyle): InkStroke {
    this.layOut()
    const stroke = new InkStroke(style, paintTypeOf(style, this.getSketchpadPaintType()))
    this.strokes.add(stroke)
    return stroke
  }

  /** Goes on to that point of the slide. */
  draw(stroke: InkStroke, point: Point, isEnd = false) {
    stroke.add(this.context, point, isEnd)
    if (isEnd) this.strokes.delete(stroke)
  }

  drawStretch(from: Point, to: Point, style: InkStyle) {
    this.layOut()
    paintInkChunk(this.context, 'line', { allPoints: [from, to], from: 0, isEnd: false, style })
  }

  drop(stroke: InkStroke) {
    this.strokes.delete(stroke)
    void this.paintAll()
  }

  private clear() {
    this.context.save()
    this.context.resetTransform()
    this.context.clearRect(0, 0, this.canvas.width, this.canvas.height)
    this.context.restore()
  }
}
