import type { CharInfo } from '../fonts/CharInfo'
import type { LineRun } from '../layout/lineRecords'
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

/** Some chars of a run, each in a box of its measured size, so that every glyph stands exactly where the layout put it. */
export function createCharBoxes(run: LineRun, isHorizontal: boolean, start = 0, end = run.Chars.length): Node[] {
  const boxes = getBoxes(run, isHorizontal)
  return run.Chars.slice(start, end).map(({ TextCharObject: text }, index) => {
    const charInfo = run.CharInfos[start + index]
    const { Width: width, Height: height } = charInfo.Size
    let box = boxes.get(text)
    // A font that has just loaded changes the sizes.
    if (box?.width !== width || box.height !== height) {
      box = { width, height, element: createBox(text, charInfo, isHorizontal) }
      boxes.set(text, box)
      boxCount++
    }
    return box.element.cloneNode(true)
  })
}

function getBoxes({ RunProperty }: LineRun, isHorizontal: boolean): Map<string, ReadyBox> {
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

function createBox(text: string, { Size: { Width, Height }, IsNeedRotation }: CharInfo, isHorizontal: boolean) {
  const box: StyleProperties = { display: 'inline-block', width: `${Width}px`, height: `${Height}px` }
  if (text === EditorDefaults.Tab) return createElement('pre', { ...box, margin: 0, outline: 'none' })

  if (!isHorizontal && IsNeedRotation) {
    Object.assign(box, { transform: `rotate(90deg) translateY(-${Width}px)`, 'transform-origin': '0px 0px' })
  } else if (!isHorizontal) {
    // Commas and full stops stand at the upper right there.
    Object.assign(box, { 'text-align': 'center', 'line-height': `${Height}px`, 'font-feature-settings': '"vert"' })
  }
  const element = createElement('div', box)
  element.textContent = text
  return element
}
