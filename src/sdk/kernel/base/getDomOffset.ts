/*
 * Sums offsetLeft and offsetTop up the chain of offset parents.
 */
import type { Point } from './PositionInfo'

const isPositioned = (node: unknown): node is HTMLElement => {
  const { offsetLeft, offsetTop } = (node ?? {}) as Partial<HTMLElement>
  return typeof offsetLeft === 'number' && typeof offsetTop === 'number'
}

/** Where an element lies within an ancestor. The ancestor's own offset doesn't count. */
export function getDomOffset(element: Node, ancestor: Node = document.body): Point {
  if (!isPositioned(element)) throw new Error('dom is not HTMLElement')
  const offset = { x: 0, y: 0 }
  // An ancestor that is no offset parent of the element is never met, and the sum then runs to the
  // end of the chain.
  for (let node: Element | null = element; isPositioned(node) && node !== ancestor; node = node.offsetParent) {
    offset.x += node.offsetLeft
    offset.y += node.offsetTop
  }
  return offset
}
