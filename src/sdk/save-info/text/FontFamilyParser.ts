import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { FieldsParser, text } from '../FieldsParser'
import type { StoredNode } from '../unknownFields'

export interface FontFamily {
  _type: 'FontFamily'
  source: string
  baseUri?: string
}

export function fontFamilyCreator(source: string): FontFamily {
  return { _type: 'FontFamily', source }
}

export class FontFamilyParser extends FieldsParser {
  static saveName = 'FontFamily'
  protected static fields = {
    baseUri: text,
    // Of a list of fonts only the first is used. Addresses in the desktop application's pack have commas of their own.
    source: (stored: unknown) => {
      const source = stored as string
      return source.startsWith('pack://application:') ? source : source.split(',')[0]
    },
  }

  static parse(node: StoredNode | undefined, options?: ParseOptions) {
    return node?.Source ? super.parse(node, options) : undefined
  }
}
