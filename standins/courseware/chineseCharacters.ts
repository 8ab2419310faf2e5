import { createRequire } from 'node:module'
import radicals from 'cnchar-radical'
import { pinyin } from 'pinyin-pro'
import type { Call } from '../frame/routes'

/** In a square of 1024 with its origin at the bottom left, where characters reach 124 below the line. */
interface Drawing {
  /** The outline of each stroke. */
  strokes: string[]
  /** The middle of each stroke, from its beginning to its end. */
  medians: [x: number, y: number][][]
}

const SQUARE = 1024
const TOP = 900
/** Outlines are those of a font of this size. */
const FONT_SIZE = 40

const requirePackage = createRequire(import.meta.url)

function drawingOf(character: string): Drawing | undefined {
  try {
    return requirePackage(`hanzi-writer-data/${character}.json`)
  } catch {
    // Rare characters have none.
    return undefined
  }
}

const toFontSize = (value: number) => Number(((value * FONT_SIZE) / SQUARE).toFixed(2))

function outlineOf({ strokes }: Drawing): string {
  return strokes
    .join('')
    .replace(/(-?[\d.]+) (-?[\d.]+)/g, (_, x, y) => `${toFontSize(Number(x))} ${toFontSize(TOP - Number(y))}`)
}

const linesOf = ({ medians }: Drawing) =>
  medians.map((points) => `M${points.map(([x, y]) => `${x} ${TOP - y}`).join('L')}`).join('&')

const orderOf = ({ strokes }: Drawing) => strokes.map((_, index) => index)

/** The package lists the characters of each radical, and under "*" those that are radicals themselves. */
const radicalLists: Record<string, string> = (radicals as any).dict.radical

function radicalOf(character: string): string {
  if (radicalLists['*'].includes(character)) return character
  const [radical = ''] = Object.entries(radicalLists).find(([, characters]) => characters.includes(character)) ?? []
  return radical
}

function describe(character: string) {
  const readings = pinyin(character, { multiple: true, type: 'array' })
  const drawing = drawingOf(character)
  return {
    pinyin: readings[0],
    pinyinList: readings.join(','),
    radical: radicalOf(character),
    /** Nobody has recorded any here. */
    audioUrlList: {},
    ...(drawing && { strokeCount: drawing.strokes.length, strokesPath: linesOf(drawing), order: orderOf(drawing) }),
  }
}

/** Describes and draws characters. */
export const chineseCharacters = {
  transform({ body }: Call) {
    const outlines = body.richText.data.flatMap(({ fontFamily, text }: Record<string, string>) => {
      const drawing = drawingOf(text)
      return drawing ? [[`${fontFamily}_${text}`, { path: outlineOf(drawing), width: FONT_SIZE }]] : []
    })
    const characters = body.hanziStroke.data.map(({ text }: { text: string }) => [text, describe(text)])
    return {
      richText: { data: Object.fromEntries(outlines) },
      hanziStroke: { data: Object.fromEntries(characters) },
    }
  },

  strokes({ query }: Call) {
    const drawing = drawingOf(query.word)
    return { content: drawing ? [{ geometry: linesOf(drawing), strokeOrder: orderOf(drawing).join(' ') }] : [] }
  },
}
