import { joinBoxes } from '../geometry/Box'
import { boxOf } from '../layer/PaintObject'
import type { PaintLayer } from '../layer/PaintLayer'

const paintBaseSize = { width: 1280, height: 720, margin: 10 }

/** The whole drawing in one picture. What fits stays where it is; a larger one is made smaller and put in the middle. */
export function getRoamImage(layer: PaintLayer, background: string): string {
  const { width, height, margin } = paintBaseSize
  const picture = document.createElement('canvas')
  picture.width = width
  picture.height = height
  const context = picture.getContext('2d')!
  context.fillStyle = background
  context.fillRect(0, 0, width, height)

  const { left, top, right, bottom } = joinBoxes(layer.objects.map(boxOf))
  const [wide, high] = [right - left, bottom - top]
  const scale = 1 / Math.max(1, (wide + 2 * margin) / width, (high + 2 * margin) / height)
  if (left < 0 || top < 0 || right > width || bottom > height) {
    context.translate((width - wide * scale) / 2, (height - high * scale) / 2)
    context.scale(scale, scale)
    context.translate(-left, -top)
  }
  layer.renderEverything(context)
  return picture.toDataURL('image/jpeg', 1)
}
