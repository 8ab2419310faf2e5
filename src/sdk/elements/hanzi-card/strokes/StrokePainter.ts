import paper from '../../../kernel/base/paper'
import { BOX_SIDE } from '../cardSize'
import type { HanziInfo } from '../records/HanziInfo'
import type { GlyphFit } from '../view/fitGlyph'

export type AnimatedHanzi = HanziInfo & Required<Pick<HanziInfo, 'pathInfo' | 'strokeInfo' | 'order'>>

/** Cards may be scaled up; their strokes stay sharp. */
const canvasScale = 4
const brushWidth = 0.18 * BOX_SIDE
const brushColor = '#e00'

interface StrokeLine {
  path: Path2D
  length: number
}

/** Paints a character as it is written: a brush follows each stroke, and its paint stays inside the stroke's outline. */
export class StrokePainter {
  private context: CanvasRenderingContext2D
  private outlines: Path2D[]
  private lines: StrokeLine[]
  /** From the units of the outlines, and from those of the lines, to the canvas. */
  private outlineMatrix: DOMMatrix
  private lineMatrix: DOMMatrix
  private lineScale: number

  constructor(canvas: HTMLCanvasElement, { pathInfo, strokeInfo, order }: AnimatedHanzi, fit: GlyphFit) {
    canvas.width = Math.ceil(fit.svgWidth * canvasScale)
    canvas.height = Math.ceil(fit.svgHeight * canvasScale)
    this.context = canvas.getContext('2d')!

    const { strokesPath } = strokeInfo
    const pieces = pathInfo.path.match(/[^Z]+Z/gi) ?? []
    this.outlines = strokesPath.map(
      (_, stroke) => new Path2D(pieces.filter((_piece, i) => order[i] === stroke).join('')),
    )
    this.lines = strokesPath.map(measure)

    // Both describe the same character, so their boxes lie on each other.
    const lineBox = new paper.CompoundPath(strokesPath.join('')).bounds
    const width = fit.svgWidth - 2 * fit.offsetX
    const height = fit.svgHeight - 2 * fit.offsetY
    this.lineScale = width > height ? width / lineBox.width : height / lineBox.height
    const inPlace = new DOMMatrix().scale(canvasScale).translate(fit.offsetX, fit.offsetY)
    this.outlineMatrix = inPlace.scale(fit.scale).translate(-fit.left, -fit.top)
    this.lineMatrix = inPlace.scale(this.lineScale).translate(-lineBox.left, -lineBox.top)
  }

  /** Shows the strokes before `stroke` whole, and of that one a part from 0 to 1. */
  paint(stroke: number, part: number) {
    const { context, outlines, lines } = this
    context.reset()
    context.fillStyle = context.strokeStyle = brushColor
    context.setTransform(this.outlineMatrix)
    for (const outline of outlines.slice(0, stroke)) context.fill(outline)

    context.clip(outlines[stroke])
    context.setTransform(this.lineMatrix)
    context.lineWidth = brushWidth / this.lineScale
    context.lineCap = context.lineJoin = 'round'
    const { path, length } = lines[stroke]
    context.setLineDash([part * length, 2 * length])
    context.stroke(path)
  }
}

function measure(line: string): StrokeLine {
  const element = document.createElementNS('http://www.w3.org/2000/svg', 'path')
  element.setAttribute('d', line)
  return { path: new Path2D(line), length: element.getTotalLength() }
}
