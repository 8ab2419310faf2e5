import type { CharMeasurer, CharPlace } from './CharMeasurer'
import { placeChars } from './placeChars'

type Measurement = ReturnType<CharMeasurer['measure']>

/** Words, of which typing makes new ones all the time. */
const maxPlaced = 5000

/** Measures with one canvas for the whole page, and each text only once in a font. */
class PageMeasurer implements CharMeasurer {
  private context?: CanvasRenderingContext2D
  private font?: string
  private minimum?: number
  private readonly known = new Map<string, Map<string, Measurement>>()
  private readonly placed = new Map<string, readonly CharPlace[]>()

  get minimumFontSize(): number {
    this.minimum ??= readMinimumFontSize()
    return this.minimum
  }

  measure(font: string, text: string): Measurement {
    let texts = this.known.get(font)
    if (!texts) this.known.set(font, (texts = new Map()))
    let measurement = texts.get(text)
    if (!measurement) texts.set(text, (measurement = this.measureAnew(font, text)))
    return measurement
  }

  place(font: string, chars: readonly string[]): readonly CharPlace[] | undefined {
    const key = [font, ...chars].join('\n')
    const places = this.placed.get(key) ?? placeChars(font, chars)
    if (this.placed.size > maxPlaced) this.placed.clear()
    if (places) this.placed.set(key, places)
    return places
  }

  /** A font that has just arrived replaces the fallback that was measured in its place. */
  forget() {
    this.known.clear()
    this.placed.clear()
  }

  private measureAnew(font: string, text: string): Measurement {
    this.context ??= createContext()
    // The canvas reads a font anew each time, and gives it back in a form of its own.
    if (this.font !== font) this.context.font = this.font = font
    const { width, fontBoundingBoxAscent, actualBoundingBoxRight } = this.context.measureText(text)
    return { width, ascent: fontBoundingBoxAscent, right: actualBoundingBoxRight }
  }
}

/** Fonts have glyphs of other widths for some languages, and a canvas outside of the page knows none. */
function createContext(): CanvasRenderingContext2D {
  const context = document.createElement('canvas').getContext('2d')!
  return Object.assign(context, { lang: document.documentElement.lang })
}

/** Px: a page may refuse to draw smaller text. */
function readMinimumFontSize(): number {
  const probe = document.createElement('span')
  probe.textContent = '1'
  probe.style.fontSize = '1px'
  probe.style.display = 'none'
  document.body.append(probe)
  const size = Number.parseFloat(getComputedStyle(probe).fontSize)
  probe.remove()
  return size
}

export const pageMeasurer = new PageMeasurer()
