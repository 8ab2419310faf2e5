import type { TextCharVisual } from '../layout/lineRecords'
import { createCharBoxes } from './createCharBoxes'

/**
 * Letters, digits and plain punctuation look the same beside any neighbour. Quotes, dashes and symbols may come from
 * another font there, or join.
 */
const standsAlone = /^[ -~À-ÖØ-öø-ɏ\u3000-\u3002〈-】ぁ-ヿ㐀-䶿一-鿿가-힣！-～]$/

/** Px that the layout may be off the page. */
const maxError = 0.01

/** Px between the glyph as the page sets it and the end of its box. Nothing for a char that needs the box itself. */
function getExtraRoom({ Text, Bounds, PageWidth, RunProperty }: TextCharVisual): number | undefined {
  if (PageWidth === undefined || !standsAlone.test(Text)) return undefined
  // All chars are measured slanted.
  return RunProperty.FontStyle === 'Italic' ? 0 : Bounds.Width - PageWidth
}

/**
 * The glyphs of a run in a horizontal line, where the layout put them. Neighbours that the page itself sets there are
 * one piece of text; others have spacing or boxes of their own.
 */
export function fillRun(run: HTMLElement, chars: readonly TextCharVisual[]) {
  let start = 0
  while (start < chars.length) {
    const room = getExtraRoom(chars[start])
    let end = start + 1
    while (end < chars.length && isSameRoom(getExtraRoom(chars[end]), room)) end++

    const piece = chars.slice(start, end)
    const isWhole = piece.length === chars.length
    if (room === undefined) run.append(...createCharBoxes(piece, true))
    else {
      const text = isWhole ? run : run.appendChild(document.createElement('span'))
      text.textContent = piece.map((char) => char.Text).join('')
      if (Math.abs(room) > maxError) text.style.letterSpacing = `${room}px`
    }
    start = end
  }
}

const isSameRoom = (a: number | undefined, b: number | undefined) =>
  a === undefined || b === undefined ? a === b : Math.abs(a - b) <= maxError
