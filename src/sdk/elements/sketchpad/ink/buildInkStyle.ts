/*
 * Settles how a new line looks when its pointer goes down: WebInkChannel asks for the tool first,
 * then passes on whether it erases.
 */
import type { ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import type { SketchpadModel } from '../SketchpadModel'
import type { InkStyle } from './inkRecords'

/** A sketchpad with a brush has a tool of its own. */
export function getToolType(model: SketchpadModel, service: ISketchpadService) {
  return model.data.getIn('brushStyles') ? model.data.getIn('toolType') : service.getSketchpadData('toolType')
}

/** How a line looks that begins now. */
export function buildInkStyle(model: SketchpadModel, service: ISketchpadService, isErasing: boolean): InkStyle {
  if (isErasing) {
    const eraserSize = model.data.getIn('eraserStyle') ?? service.getSketchpadData('eraserStyle')
    // The eraserSize also marks the line as a wipe for paintTypeOf and WebInkChannel.
    return { globalCompositeOperation: 'destination-out', eraserSize }
  }
  const { color, strokeWidth, opacity } = service.getSketchpadData('penStyle')
  const brushStyles = model.data.getIn('brushStyles')
  // An opacity of 0 counts as unset and becomes 1. Without a brush the key stays out, and
  // paintTypeOf takes the sketchpad's own pen.
  return {
    color,
    strokeWidth,
    opacity: opacity || 1,
    globalCompositeOperation: 'source-over',
    ...(brushStyles && { brushStyles }),
  }
}
