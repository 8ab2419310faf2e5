import { elementsOf, findChild, valueAt, type XmlElement } from './XmlElement'
import type { WordParts } from './readWordParts'

interface Level {
  element: XmlElement
  start: number
}

interface List {
  levels: Map<number, Level>
  /** How far each level has counted. */
  counts: number[]
}

const chineseDigits = '零一二三四五六七八九'

function toChinese(count: number): string {
  if (count >= 100) return String(count)
  const [tens, ones] = [Math.floor(count / 10), count % 10]
  return (tens > 1 ? chineseDigits[tens] : '') + (tens ? '十' : '') + (ones || !tens ? chineseDigits[ones] : '')
}

function toRoman(count: number): string {
  const signs = { M: 1000, CM: 900, D: 500, CD: 400, C: 100, XC: 90, L: 50, XL: 40, X: 10, IX: 9, V: 5, IV: 4, I: 1 }
  const [sign, value] = Object.entries(signs).find(([, size]) => size <= count) ?? []
  return sign ? sign + toRoman(count - value!) : ''
}

/** Z is followed by AA, BB and so on. */
const toLetters = (count: number) =>
  String.fromCharCode(65 + ((count - 1) % 26)).repeat(Math.floor((count - 1) / 26) + 1)

function writeNumber(count: number, format = 'decimal') {
  if (format === 'upperLetter') return toLetters(count)
  if (format === 'lowerLetter') return toLetters(count).toLowerCase()
  if (format === 'upperRoman') return toRoman(count)
  if (format === 'lowerRoman') return toRoman(count).toLowerCase()
  if (format.startsWith('decimalEnclosedCircle') && count <= 20) return String.fromCharCode(0x2460 + count - 1)
  if (/chinese|taiwanese|japaneseCounting|ideographDigital/.test(format)) return toChinese(count)
  return format === 'none' ? '' : String(count)
}

const byId = (parent: XmlElement | undefined, name: string, id: string) =>
  new Map(
    elementsOf(parent ?? { name: '', attributes: {}, children: [] })
      .filter((child) => child.name === name)
      .map((child) => [child.attributes[id], child]),
  )

const readLevels = (list?: XmlElement) =>
  [...byId(list, 'lvl', 'ilvl')].map(
    ([index, element]) => [Number(index), { element, start: Number(valueAt(element, 'start') ?? 1) }] as const,
  )

/** Counts the numbers that Word shows before paragraphs and keeps out of their text. */
export class WordNumbering {
  private readonly styles
  private readonly definitions
  private readonly instances
  private readonly lists = new Map<string, List>()
  private readonly begun = new Set<string>()

  constructor({ styles, numbering }: WordParts) {
    this.styles = byId(styles, 'style', 'styleId')
    this.definitions = byId(numbering, 'abstractNum', 'abstractNumId')
    this.instances = byId(numbering, 'num', 'numId')
  }

  /** The number of the next paragraph, such as "2." or "B."; empty for most. */
  next(paragraph: XmlElement): string {
    const style = valueAt(paragraph, 'pPr', 'pStyle')
    const own = findChild(paragraph, 'pPr', 'numPr')
    const id = valueAt(own, 'numId') ?? this.findStyleValue(style, 'numId')
    const list = id && this.findList(id)
    if (!list) return ''

    const index = Number(
      valueAt(own, 'ilvl') ?? this.findStyleValue(style, 'ilvl') ?? this.findLevelOfStyle(list, style) ?? 0,
    )
    const level = list.levels.get(index)
    if (!level) return ''
    const { counts } = list
    counts.length = Math.min(counts.length, index + 1)
    counts[index] = (counts[index] ?? level.start - 1) + 1
    if (valueAt(level.element, 'numFmt') === 'bullet') return ''
    return (valueAt(level.element, 'lvlText') ?? '').replace(/%(\d)/g, (_, place) => {
      const shown = list.levels.get(place - 1)
      return writeNumber(counts[place - 1] ?? shown?.start ?? 1, valueAt(shown?.element, 'numFmt'))
    })
  }

  /** Lists of one definition count on, unless one says where it starts. */
  private findList(id: string): List | undefined {
    const instance = this.instances.get(id)
    const definitionId = valueAt(instance, 'abstractNumId')
    if (!instance || definitionId === undefined) return undefined
    const linkedStyle = valueAt(this.definitions.get(definitionId), 'numStyleLink')
    const linkedId = this.findStyleValue(linkedStyle, 'numId')
    if (linkedId !== undefined && linkedId !== id) return this.findList(linkedId)
    const overrides = byId(instance, 'lvlOverride', 'ilvl')
    const isOwn = [...overrides.values()].some((override) => findChild(override, 'lvl'))
    const key = isOwn ? `own ${id}` : definitionId
    let list = this.lists.get(key)
    if (!list) {
      list = { levels: new Map(readLevels(this.definitions.get(definitionId))), counts: [] }
      for (const override of overrides.values())
        for (const [at, level] of readLevels(override)) list.levels.set(at, level)
      this.lists.set(key, list)
    }
    if (!this.begun.has(id)) {
      this.begun.add(id)
      for (const [at, override] of overrides) {
        const start = valueAt(override, 'startOverride')
        if (start !== undefined) list.counts[Number(at)] = Number(start) - 1
      }
    }
    return list
  }

  private findStyleValue(id: string | undefined, name: string, depth = 0): string | undefined {
    const style = id === undefined || depth > 20 ? undefined : this.styles.get(id)
    if (!style) return undefined
    return valueAt(style, 'pPr', 'numPr', name) ?? this.findStyleValue(valueAt(style, 'basedOn'), name, depth + 1)
  }

  private findLevelOfStyle({ levels }: List, style?: string) {
    return [...levels].find(([, { element }]) => style !== undefined && valueAt(element, 'pStyle') === style)?.[0]
  }
}
