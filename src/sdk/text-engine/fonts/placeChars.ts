import { once } from 'lodash-es'
import type { CharPlace } from './CharMeasurer'
import { glyphSpacing } from './glyphSpacing'
import { isRightToLeft, isRightToLeftText } from './joiningChars'

const probeStyle = 'position: absolute; left: 0; top: 0; white-space: pre; visibility: hidden; pointer-events: none;'

const leftToRight = /[\p{L}\p{N}]/u
// It takes as long to make as a slide to draw.
const getSegmenter = once(() => new Intl.Segmenter(undefined, { granularity: 'grapheme' }))
let probe: HTMLElement | undefined

/** Has the page draw a text where nobody sees it, and looks where its chars are. */
export function placeChars(font: string, chars: readonly string[]): CharPlace[] | undefined {
  probe ??= document.createElement('div')
  probe.style.cssText = probeStyle
  // As the text is drawn. To set the font resets the rest.
  probe.style.font = font
  for (const [name, value] of Object.entries(glyphSpacing)) probe.style.setProperty(name, value)
  probe.style.fontVariantLigatures = 'normal'
  probe.textContent = chars.join('')
  probe.style.direction = isRightToLeftText(probe.textContent) ? 'rtl' : 'ltr'
  document.body.append(probe)
  const glyphs = probe.getBoundingClientRect().width ? readGlyphs(probe) : undefined
  probe.remove()
  if (!glyphs) return undefined

  let offset = 0
  let place = glyphs.get(0)!
  return chars.map((char) => {
    const glyph = glyphs.get(offset)
    offset += char.length
    if (glyph) return (place = glyph)
    return { ...place, start: place.isRightToLeft ? place.start : place.start + place.length, length: 0 }
  })
}

/** What a reader sees as one sign may be several chars. By the index of the first of them. */
function readGlyphs(element: HTMLElement): Map<number, CharPlace> {
  const text = element.firstChild!
  const { left } = element.getBoundingClientRect()
  const range = document.createRange()
  const glyphs = new Map<number, CharPlace>()
  let last: CharPlace | undefined
  for (const { segment, index } of getSegmenter().segment(element.textContent)) {
    range.setStart(text, index)
    range.setEnd(text, index + segment.length)
    const rect = range.getBoundingClientRect()
    const start = rect.left - left
    // Spaces and marks go the way of the letters around them.
    const goesOn = last ? last.isRightToLeft && start < last.start : element.style.direction === 'rtl'
    last = {
      start,
      length: rect.width,
      isRightToLeft: isRightToLeft(segment) || (goesOn && !leftToRight.test(segment)),
    }
    glyphs.set(index, last)
  }
  return glyphs
}
