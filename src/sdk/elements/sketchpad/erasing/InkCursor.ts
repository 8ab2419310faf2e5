import type { Point } from '../../../kernel/base/PositionInfo'
import type { EraserStyle } from '../../../kernel/ids/ISketchpadService'

/** The eraser under the pointer. It shows only while it erases. */
export class InkCursor {
  constructor(private element: HTMLElement) {}

  show({ width, height, shape, icon }: EraserStyle) {
    if (!icon) return
    Object.assign(this.element.style, {
      visibility: 'visible',
      width: `${width}px`,
      height: `${height}px`,
      borderRadius: shape === 'rect' ? '' : '50%',
    })
  }

  /** To the point of the slide that its middle covers. */
  move({ x, y }: Point) {
    this.element.style.transform = `translate(${x}px, ${y}px) translate(-50%, -50%)`
  }

  hide() {
    this.element.style.visibility = ''
  }
}
