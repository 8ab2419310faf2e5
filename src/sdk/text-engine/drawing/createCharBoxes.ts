import type { LineRun } from '../layout/LineRun'
import { EditorDefaults } from '../values/constants'
import { Size } from '../values/geometry'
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
  if (run.IsJoined) return createPieces(run)
  const boxes = getBoxes(run, isHorizontal)
  return run.Chars.slice(start, end).map(({ TextCharObject: text }, index) => {
    const charInfo = run.CharInfos[start + index]
    const { Width: width, Height: height } = charInfo.Size
    let box = boxes.get(text)
    // A font that has just loaded changes the sizes.
    if (box?.width !== width || box.height !== height) {
      box = { width, height, element: createBox(text, charInfo.Size, isHorizontal, charInfo.IsNeedRotation) }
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

/** In columns a turned text is one piece. Upright chars stand one below the other, with all that combines with them. */
function createPieces({ Chars, CharInfos, Lengths, Bounds }: LineRun): Node[] {
  const [{ IsNeedRotation }] = CharInfos
  const pieces: { text: string; length: number }[] = []
  Chars.forEach(({ TextCharObject: text }, index) => {
    const last = pieces.at(-1)
    const length = Lengths[index]
    if (last && (IsNeedRotation || !length))
      pieces.splice(-1, 1, { text: last.text + text, length: last.length + length })
    else pieces.push({ text, length })
  })
  return pieces.map(({ text, length }) => createBox(text, new Size(Bounds.Width, length), false, IsNeedRotation))
}

function createBox(text: string, { Width, Height }: Size, isHorizontal: boolean, isTurned: boolean) {
  const box: StyleProperties = { display: 'inline-block', width: `${Width}px`, height: `${Height}px` }
  if (text === EditorDefaults.Tab) return createElement('pre', { ...box, margin: 0, outline: 'none' })

  if (!isHorizontal && isTurned) {
    Object.assign(box, { transform: `rotate(90deg) translateY(-${Width}px)`, 'transform-origin': '0px 0px' })
  } else if (!isHorizontal) {
    // Commas and full stops stand at the upper right there.
    Object.assign(box, { 'text-align': 'center', 'line-height': `${Height}px`, 'font-feature-settings': '"vert"' })
  }
  const element = createElement('div', box)
  element.textContent = text
  return element
}
