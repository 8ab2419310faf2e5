import type { CharInfo } from '../fonts/CharInfo'
import type { LineRun } from '../layout/LineRun'
import { createCharBoxes } from './createCharBoxes'

/** Px that the layout may be off the page. */
const maxError = 0.01

const isSameRoom = (a: number | undefined, b: number | undefined) =>
  a === undefined || b === undefined ? a === b : Math.abs(a - b) <= maxError

/**
 * The glyphs of a run in a horizontal line, where the layout put them. Neighbours that the page itself sets there are
 * one piece of text; others have spacing or boxes of their own.
 */
export function fillRun(element: HTMLElement, run: LineRun) {
  const { Chars, CharInfos, RunProperty } = run
  if (run.IsJoined) {
    element.textContent = textOf(run)
    return
  }

  const isItalic = RunProperty.FontStyle === 'Italic'
  // All chars are measured slanted.
  const getRoom = ({ ExtraRoom }: CharInfo) => (isItalic && ExtraRoom !== undefined ? 0 : ExtraRoom)

  let start = 0
  while (start < Chars.length) {
    const room = getRoom(CharInfos[start])
    let end = start + 1
    while (end < Chars.length && isSameRoom(getRoom(CharInfos[end]), room)) end++

    if (room === undefined) element.append(...createCharBoxes(run, true, start, end))
    else {
      const isWhole = end - start === Chars.length
      const text = isWhole ? element : element.appendChild(document.createElement('span'))
      text.textContent = textOf(run, start, end)
      if (Math.abs(room) > maxError) text.style.letterSpacing = `${room}px`
    }
    start = end
  }
}

function textOf({ Chars }: LineRun, start = 0, end = Chars.length): string {
  let text = ''
  for (let index = start; index < end; index++) text += Chars[index].TextCharObject
  return text
}
