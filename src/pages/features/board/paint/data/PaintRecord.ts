import type { Matrix } from '../geometry/Point'

/** A letter and its numbers, such as ["Q", controlX, controlY, x, y]. Strokes are made of M, Q, L and C. */
export type PathCommand = [letter: string, ...numbers: number[]]

/** One object of a canvas as it is stored and sent. Records are shared while their object stays: don't change them. */
export interface PaintRecord {
  type: 'path' | 'image'
  id: string
  /** Unlike the id never shared by two objects. */
  key: number
  left: number
  top: number
  width: number
  height: number
  stroke: string
  strokeWidth: number
  strokeDashArray?: number[] | null
  strokeMiterLimit: number
  strokeUniform?: boolean
  scaleX: number
  scaleY: number
  angle: number
  /** Strokes only. */
  path?: PathCommand[]
  /** From the path's own coordinates to the scene. */
  matrix?: Matrix
  elementId?: string
  [field: string]: unknown
}

/** What is on a canvas. Without `vpt` the view stays as it is when the snapshot is loaded. */
export interface PaintSnapshot {
  objs: { objects?: PaintRecord[]; [field: string]: unknown }
  vpt?: Matrix
}
