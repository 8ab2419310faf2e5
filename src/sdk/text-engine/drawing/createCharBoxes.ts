import type { TextCharVisual } from '../layout/lineRecords'
import { EditorDefaults } from '../values/constants'
import { createElement, type StyleProperties } from './pageElements'

interface ReadyBox {
  width: number
  height: number
  element: HTMLElement
}

/** Ready boxes by font and text. To copy one takes a fraction of the time that making one does. */
const fonts = new Map<string, Map<string, ReadyBox>>()
let boxCount = 0
const maxBoxes = 10000

/** Each char of a run has a box of its measured size, so that every glyph stands exactly where the layout put it. */
export function createCharBoxes(run: readonly TextCharVisual[], isHorizontal: boolean): Node[] {
  const boxes = getBoxes(run[0], isHorizontal)
  return run.map((char) => {
    const { Text, Bounds } = char
    const { Width: width, Height: height } = Bounds
    let box = boxes.get(Text)
    // A font that has just loaded changes the sizes.
    if (box?.width !== width || box.height !== height) {
      box = { width, height, element: createBox(char, isHorizontal) }
      boxes.set(Text, box)
      boxCount++
    }
    return box.element.cloneNode(true)
  })
}

function getBoxes({ RunProperty }: TextCharVisual, isHorizontal: boolean): Map<string, ReadyBox> {
  if (boxCount > maxBoxes) {
    fonts.clear()
    boxCount = 0
  }
  const { FontFamily, FontSize, FontVariants, FontWeight } = RunProperty
  const font = [isHorizontal, FontFamily, FontSize, FontVariants, FontWeight].join()
  let boxes = fonts.get(font)
  if (!boxes) fonts.set(font, (boxes = new Map()))
  return boxes
}

function createBox({ Text, Bounds: { Width, Height }, IsNeedRotation }: TextCharVisual, isHorizontal: boolean) {
  const box: StyleProperties = { display: 'inline-block', width: `${Width}px`, height: `${Height}px` }
  if (Text === EditorDefaults.Tab) return createElement('pre', { ...box, margin: 0, outline: 'none' })

  if (!isHorizontal && IsNeedRotation) {
    Object.assign(box, { transform: `rotate(90deg) translateY(-${Width}px)`, 'transform-origin': '0px 0px' })
  } else if (!isHorizontal) {
    // Commas and full stops stand at the upper right there.
    Object.assign(box, { 'text-align': 'center', 'line-height': `${Height}px`, 'font-feature-settings': '"vert"' })
  }
  const element = createElement('div', box)
  element.textContent = Text
  return element
}
