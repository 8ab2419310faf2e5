import { fabric } from 'fabric'
import { type Box, boxesMeet } from '../geometry/Box'
import { boxOf, type PaintObject } from '../layer/PaintObject'
import type { PaintLayer } from '../layer/PaintLayer'
import type { LassoAnswer } from '../worker/PaintWorkerMessage'

/** The selection lies on the top canvas, with handles to move, scale and turn it. */
export class PaintSelection {
  constructor(private readonly layer: PaintLayer) {}

  /** Lifts what a lasso took: pictures by their place, strokes as the worker found them. */
  select({ selectKeys, selectBoundary: [left, top, width, height] }: LassoAnswer) {
    const keys = new Set(selectKeys)
    const area: Box = { left, top, right: left + width, bottom: top + height }
    const chosen = this.layer.objects.filter((object) =>
      object.type === 'image' ? boxesMeet(boxOf(object), area) : keys.has(object.key),
    )
    if (chosen.length) this.renderSelectObjectsToTopCanvas(chosen)
    else this.clear()
  }

  renderSelectObjectsToTopCanvas(objects: PaintObject[]) {
    const { layer } = this
    layer.clipRender(objects, { exclude: true })
    this.activate(objects)
    layer.fire('select:beforeRender', { ids: objects.map(({ id }) => id) })
    layer.renderLifted()
    layer.fire('select:active', { objs: objects })
  }

  activate(objects: PaintObject[]) {
    const { layer } = this
    layer.discardActiveObject()
    const [first, ...others] = objects
    first.setCoords()
    layer.setActiveObject(others.length ? new fabric.ActiveSelection([...objects], { canvas: layer }) : first)
  }

  putBack() {
    const { layer } = this
    const selection = layer.getActiveObject()
    if (!selection) return
    const area = boxOf(selection)
    layer.discardActiveObject()
    layer.renderArea(area)
    this.clear()
  }

  /** Drops the selection without drawing it back. */
  clear() {
    const { layer } = this
    layer.discardActiveObject()
    layer.clearContext(layer.contextTop)
    layer.fire('controls:cancel', { inner: true })
  }

  /** Takes the selected objects off the canvas and returns them. */
  remove(): PaintObject[] {
    const objects = this.layer.lifted
    this.layer.discardActiveObject()
    this.layer.remove(...objects)
    this.clear()
    return objects
  }

  setColor(color: string) {
    for (const object of this.layer.lifted) object.set('stroke', color)
    this.layer.renderLifted()
  }
}
