import { fabric } from 'fabric'
import type { PaintLayer } from '../layer/PaintLayer'
import { mapPath, styleInScene } from '../layer/pathInScene'
import { PaintStroke } from '../layer/PaintStroke'

/** The objects of a canvas after the whole drawing was turned about its middle. Angles are clockwise, in degrees. */
export function rotatePaint(layer: PaintLayer, angle: number) {
  const { multiplyTransformMatrices: multiply, calcRotateMatrix } = fabric.util
  const { x, y } = layer.getCenterPoint()
  const aboutCenter = multiply(multiply([1, 0, 0, 1, x, y], calcRotateMatrix({ angle })), [1, 0, 0, 1, -x, -y])
  return layer.objects.map((object) => {
    if (object instanceof PaintStroke)
      return new PaintStroke(mapPath(object.commands, multiply(aboutCenter, object.matrix)), styleInScene(object))
    fabric.util.addTransformToObject(object, aboutCenter)
    return object
  })
}
