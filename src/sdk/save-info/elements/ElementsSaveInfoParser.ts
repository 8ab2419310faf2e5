import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { blackElementTypes } from '../blackElementTypes'
import { getTypeName } from '../conversions'
import { SaveInfoParser } from '../SaveInfoParser'
import {
  deparseUnknownReferences,
  isKeyedNode,
  parseUnknownReferences,
  unwrittenNode,
  type StoredNode,
} from '../unknownFields'
import { UnknownSaveInfoParser } from '../UnknownSaveInfoParser'
import { ElementSaveInfoParser } from './ElementSaveInfoParser'

/** An element of a type that nobody registered: its place is known, all else comes back as it was. */
export class UnknownElementSaveInfoParser extends ElementSaveInfoParser {
  static parse(item: StoredNode, options: ParseOptions = {}): SaveRecord {
    const type = getTypeName(item)
    const node = item[type] as StoredNode
    const element = { ...this.parseBase(node, options), _type: type }
    UnknownSaveInfoParser.parseUnknownFields(node, element, options.parseService)
    return element
  }
}

export interface StoredElements<Element> {
  elements: Element[]
  /** List items that can't be read, in their stored form. */
  unknownElements: StoredNode[]
}

/** The elements of a slide or a group, {type: node} each. */
export class ElementsSaveInfoParser {
  static parse(list: StoredNode[] | undefined, options: ParseOptions = {}): StoredElements<SaveRecord> | undefined {
    if (!list) return undefined
    const elements: SaveRecord[] = []
    const unknownElements: StoredNode[] = []
    for (const item of list) {
      const type = getTypeName(item)
      if (!type || blackElementTypes.includes(type)) continue
      try {
        const element = readElement(type, item, options)
        if (element) elements.push(element)
      } catch {
        // One bad element must not cost the slide; it is written back as it is.
        unknownElements.push(item)
      }
    }
    parseUnknownReferences(unknownElements, options.parseService)
    return { elements, unknownElements }
  }

  static deparse(
    elements: readonly SaveRecord[],
    unknownElements: readonly StoredNode[] = [],
    options: ParseOptions = {},
  ): StoredElements<StoredNode> {
    return {
      elements: elements.filter(({ _type }) => _type).map((element) => writeElement(element, options)),
      unknownElements: unknownElements.map((item) => deparseUnknownReferences(item, options.parseService)),
    }
  }
}

function readElement(type: string, item: StoredNode, options: ParseOptions): SaveRecord | undefined {
  const scoped = { ...options, scopeName: type }
  const parser = options.parseService?.saveInfo.get(type, scoped)
  if (parser?.parse) return parser.parse(item[type], scoped)
  if (!isKeyedNode(item[type])) throw new Error(`The unknown element ${type} has no fields.`)
  return UnknownElementSaveInfoParser.parse(item, options)
}

function writeElement(element: SaveRecord, options: ParseOptions): StoredNode {
  const type = element._type!
  const scoped = { ...options, scopeName: type }
  const parser = options.parseService?.saveInfo.get(type, scoped)
  try {
    return { [type]: parser?.deparse ? parser.deparse(element, scoped) : SaveInfoParser.deparse(element, options) }
  } catch (error) {
    // One bad element must not keep the others from being saved.
    options.onUnwritten?.(element, error)
    return { [type]: unwrittenNode(element.id) }
  }
}
