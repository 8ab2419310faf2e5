import type { WordParts } from './readWordParts'
import { writeNumber } from './writeNumber'
import { elementsOf, findChild, valueAt, type XmlElement } from './XmlElement'

interface List {
  levels: Map<string, XmlElement>
  /** How far each level has counted. */
  counts: number[]
}

const byId = (parent: XmlElement | undefined, name: string, id: string) =>
  new Map(
    (parent ? elementsOf(parent) : []).flatMap((child) => (child.name === name ? [[child.attributes[id], child]] : [])),
  )

/** Counts the numbers that Word shows before paragraphs and keeps out of their text. */
export class WordNumbering {
  private readonly styles
  private readonly definitions
  private readonly instances
  private readonly lists = new Map<string, List | undefined>()
  /** By definition: its lists count on from one another. */
  private readonly counts = new Map<XmlElement, number[]>()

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
    if (id === undefined) return ''
    if (!this.lists.has(id)) this.lists.set(id, this.beginList(id))
    const list = this.lists.get(id)
    const at =
      valueAt(own, 'ilvl') ?? this.findStyleValue(style, 'ilvl') ?? (list && findLevelOfStyle(list, style)) ?? '0'
    const level = list?.levels.get(at)
    if (!list || !level) return ''

    const { counts, levels } = list
    const index = Number(at)
    // Deeper levels begin anew.
    counts.length = Math.min(counts.length, index + 1)
    counts[index] = (counts[index] ?? readStart(level) - 1) + 1
    if (valueAt(level, 'numFmt') === 'bullet') return ''
    return (valueAt(level, 'lvlText') ?? '').replace(/%(\d)/g, (_, place: string) => {
      const shown = levels.get(String(Number(place) - 1))
      return writeNumber(counts[Number(place) - 1] ?? readStart(shown), valueAt(shown, 'numFmt'))
    })
  }

  private beginList(id: string): List | undefined {
    const instance = this.instances.get(id)
    const definition = this.definitions.get(valueAt(instance, 'abstractNumId') ?? '')
    if (!definition) return undefined
    const linked = this.findStyleValue(valueAt(definition, 'numStyleLink'), 'numId')
    if (linked !== undefined && linked !== id) return this.beginList(linked)

    const levels = byId(definition, 'lvl', 'ilvl')
    const counts = this.counts.get(definition) ?? []
    this.counts.set(definition, counts)
    for (const [at, override] of byId(instance, 'lvlOverride', 'ilvl')) {
      const level = findChild(override, 'lvl')
      const start = valueAt(override, 'startOverride')
      if (level) levels.set(at, level)
      if (start !== undefined) counts[Number(at)] = Number(start) - 1
    }
    return { levels, counts }
  }

  /** A style has what it doesn't say itself from the one it is based on. */
  private findStyleValue(id: string | undefined, name: string, depth = 0): string | undefined {
    const style = id === undefined || depth > 20 ? undefined : this.styles.get(id)
    if (!style) return undefined
    return valueAt(style, 'pPr', 'numPr', name) ?? this.findStyleValue(valueAt(style, 'basedOn'), name, depth + 1)
  }
}

const readStart = (level?: XmlElement) => Number(valueAt(level, 'start') ?? 1)

const findLevelOfStyle = ({ levels }: List, style?: string) =>
  [...levels].find(([, level]) => style !== undefined && valueAt(level, 'pStyle') === style)?.[0]
