/*
 * Mirrors a shape by changing its adjusts, path and mirror flag through its controller, then
 * storing a new text place. Other element types pass through untouched.
 */
import type { ElementBehaviorOperations } from '../../../kernel/ids/IArrangementService'
import type { ElementModel } from '../../../model/ElementModel'
import { mirrorAdjusts } from '../geometry/outlinePaths'
import type { ShapeModel } from '../model/ShapeModel'

/** Flips shapes left to right. Hosts hand it to the arrangement service for elements of the type "Shape". */
export class ShapeElementBehavior implements ElementBehaviorOperations {
  async mirror(element: ElementModel) {
    if (element.data.get('_type') === 'Shape') await this.horizontalMirror(element as ElementModel as ShapeModel)
  }

  async horizontalMirror(element?: ShapeModel) {
    if (!element) throw new Error('镜像的元素不能为空')
    const { ctrlElement: shape, data } = element
    const { width, height } = data.getSome(['width', 'height'])
    const adjusts = shape.getAdjusts()
    // An adjust at scaleX 0.2 moves to 0.8.
    if (adjusts.length > 0) shape.setAdjusts(mirrorAdjusts(adjusts))
    shape.flipPath()
    shape.setMirror(!shape.isMirror())

    // Comes last, because the text place is asked of the shape once it is mirrored.
    data.merge(shape.textPlaceFor({ width, height }, data.getIn('geometry')))
  }
}
