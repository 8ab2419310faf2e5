import type { Point } from '../../../kernel/base/PositionInfo'
import type { EraserStyle } from '../../../kernel/ids/ISketchpadService'

/** A piece of a line. All pieces of a line stand together, in the order in which they were drawn. */
export interface InkChunk {
  lId: string
  /** In slide units from the slide's top left corner. */
  points: Point[]
  isEnd: boolean
}

/** A brush stamps its pictures along the line. */
export interface BrushStyle {
  urls: string[]
  /** As "rgb(…)" or "rgba(…)". */
  color: string
}

export interface InkStyle {
  color?: string
  strokeWidth?: number
  opacity?: number
  globalCompositeOperation?: 'source-over' | 'destination-out'
  lineCap?: CanvasLineCap
  lineJoin?: CanvasLineJoin
  brushStyles?: BrushStyle
  /** Only of lines that erase. */
  eraserSize?: EraserStyle
}

/** Lines that look alike share a style. */
export interface InkStyles {
  /** From the line's id to the key of its style. */
  lines: Record<string, string>
  styles: Record<string, InkStyle>
}

/** "bezier" is the usual pen, "soft" a pen with pointed ends, "rect" the eraser. */
export type InkPaintType = 'bezier' | 'line' | 'soft' | 'brush' | 'rect'
