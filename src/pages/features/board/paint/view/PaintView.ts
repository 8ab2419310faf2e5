/*
 * Changes the zoom and pan of a layer, by the steps of a pinch or by direct calls. Each pinch step
 * may zoom and then pans, and endPinch reports one change for the whole gesture, provided the view
 * ended up different. Zooming and panning draw only when asked, so a pinch step needs a single
 * render for both.
 */
import type { Size } from '@shared/geometry'
import { fabric } from 'fabric'
import type { Matrix, Point } from '../geometry/Point'
import type { PinchStep } from '../input/Pinch'
import type { PaintLayer } from '../layer/PaintLayer'
import type { PaintSelection } from '../selection/PaintSelection'
import { ZoomTooltip } from './ZoomTooltip'

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** One pinch step makes the view at most four times nearer or farther. */
export const limitScale = (factor: number) => Math.round(within(factor, 0.25, 4) * 100) / 100

/** How near the view of a canvas is, and which part of the scene it shows. */
export class PaintView {
  /** Where a pinch began. */
  private initialVpt: Matrix | undefined
  private readonly tooltip = new ZoomTooltip()

  constructor(
    private readonly layer: PaintLayer,
    private readonly selection: PaintSelection,
  ) {}

  pinchPanToRender({ centerPoint, deltaScale, deltaX: x, deltaY: y }: PinchStep) {
    // Set by the first step only and kept until endPinch, which compares the view with it.
    this.initialVpt ??= [...this.layer.viewportTransform]
    // Rounding to hundredths turns a tiny change such as 1.004 into 1, and the step then only
    // pans.
    const factor = limitScale(deltaScale)
    if (factor !== 1) this.zoomEventToRender(centerPoint, factor)
    this.moveEvent({ x, y }, true)
  }

  endPinch() {
    // Without a pinch step before it this is undefined, and nothing is fired.
    const isMoved = this.initialVpt?.some((number, index) => number !== this.layer.viewportTransform[index])
    this.initialVpt = undefined
    if (isMoved) this.layer.fire('event:data-change', { type: 'matrix' })
  }

  zoomEventToRender({ x, y }: Point, factor: number, render = false) {
    // The limit holds for the resulting zoom, not for the factor: 3 times 2 gives 4.
    const zoom = within(this.layer.getZoom() * factor, 0.5, 4)
    this.layer.zoomToPoint(new fabric.Point(x, y), zoom)
    if (render) this.layer.requestRenderAll()
    this.tooltip.show(zoom)
  }

  moveEvent({ x, y }: Point, render = false) {
    this.layer.relativePan(new fabric.Point(x, y))
    if (render) this.layer.requestRenderAll()
  }

  /** Makes the canvas as large as it fits into a size. */
  resetView({ width, height }: Size) {
    this.selection.putBack()
    // The smaller ratio lets both sides fit: 800 by 600 into 400 by 450 gives 0.5.
    this.layer.setZoom(Math.min(height / this.layer.getHeight(), width / this.layer.getWidth()))
    this.layer.requestRenderAll()
  }

  resetScale(zoom: number, { x, y }: Point, offset: Point) {
    this.selection.putBack()
    this.layer.relativePan(new fabric.Point(offset.x, offset.y))
    this.layer.zoomToPoint(new fabric.Point(x, y), zoom)
    this.layer.requestRenderAll()
  }

  dispose() {
    this.tooltip.dispose()
  }
}
