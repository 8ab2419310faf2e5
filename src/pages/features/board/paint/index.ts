export { paintEraserSize } from './erase/eraserSize'
export { type PaintBrush, PaintBrushMode } from './brush/PaintBrush'
export { PaintCanvas, type PaintCanvasOptions } from './PaintCanvas'
