import type { TextCharVisual } from '../layout/lineRecords'
import { EditorDefaults } from '../values/constants'
import { createElement, type StyleProperties } from './pageElements'

/** Copying a ready box takes a fraction of the time that making one does. */
const boxes = new Map<string, HTMLElement>()
const maxBoxes = 10000

/** Each char has a box of its measured size, so that every glyph stands exactly where the layout put it. */
export function createCharBox(char: TextCharVisual, isHorizontal: boolean): Node {
  const { Text, Bounds, IsNeedRotation } = char
  const key = `${Text} ${Bounds.Width} ${Bounds.Height} ${isHorizontal} ${IsNeedRotation}`
  let box = boxes.get(key)
  if (!box) {
    if (boxes.size >= maxBoxes) boxes.clear()
    box = createBox(char, isHorizontal)
    boxes.set(key, box)
  }
  return box.cloneNode(true)
}

function createBox({ Text, Bounds: { Width, Height }, IsNeedRotation }: TextCharVisual, isHorizontal: boolean) {
  const box: StyleProperties = { display: 'inline-block', width: `${Width}px`, height: `${Height}px` }
  if (Text === EditorDefaults.Tab) return createElement('pre', { ...box, margin: 0, outline: 'none' })

  if (!isHorizontal && IsNeedRotation) {
    Object.assign(box, { transform: `rotate(90deg) translateY(-${Width}px)`, 'transform-origin': '0px 0px' })
  } else if (!isHorizontal) {
    Object.assign(box, { 'text-align': 'center', 'line-height': `${Height}px` })
  }
  const element = createElement('div', box)
  element.textContent = Text
  return element
}
