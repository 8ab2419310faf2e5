import type { Rect } from '../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { KeyboardHandle, KeyboardOptions } from './KeyboardRenderer'

/** Shows the keyboard near an element of the current slide, without covering it where there is room. */
export function showKeyboardBeside(element: Rect, keyboard: KeyboardHandle, options: KeyboardOptions) {
  const { slideService } = serviceAccessor
  const { x, y, width: elWidth, height: elHeight } = element
  const { width: slideWidth, height: slideHeight } = slideService.getSize()
  const scaleRatio = slideService.getScaleRatio()
  const place = keyboard.getKeyBoardXY({ x, y, elWidth, elHeight, slideWidth, slideHeight, scaleRatio })
  keyboard.show({ ...slideService.getPointInPage({ x: place.keyBoardX, y: place.keyBoardY }), ...options })
}
