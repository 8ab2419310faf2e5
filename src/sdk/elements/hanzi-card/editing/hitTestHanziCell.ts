import type { HanziCursor } from './writing'

/** The cell whose character box was pressed, and the half of it. */
export function hitTestHanziCell(card: HTMLElement, event: MouseEvent | TouchEvent): HanziCursor | undefined {
  const boxes = [...card.querySelectorAll('.character')]
  const index = boxes.findIndex((box) => box.contains(event.target as Node))
  if (index < 0) return undefined
  const { clientX } = 'touches' in event ? event.touches[0] : event
  const { left, width } = boxes[index].getBoundingClientRect()
  return [index, clientX > left + width / 2 ? 1 : 0]
}
