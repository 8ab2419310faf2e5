export enum PaintBrushMode {
  Select = 'Select',
  Erase = 'Erase',
  Pencil = 'Pencil',
  Pattern = 'Pattern',
}

export interface PaintBrush {
  mode: PaintBrushMode
  color?: string
  width?: number
  /** Of the eraser. */
  height?: number
  brush?: {
    /** A picture of at most 100 x 100 pixels, to paint with. */
    url?: string
    image?: HTMLImageElement
    /** The picture, tinted and ready. */
    imageBitmap?: CanvasImageSource
    /** Erases without waiting for more of the stroke: a palm. */
    drawImmediately?: boolean
  }
}
