/*
 * Reads and writes runs of text with their effects and extensions. Plain fields go through the
 * table, effects are looked up one by one by their kind, and extensions are left to
 * ExtensionsSaveInfoParser. Reading fills one record step by step, so the lists have to exist
 * before the steps that add to them.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { getTypeName } from '../conversions'
import { ExtensionsSaveInfoParser } from '../ExtensionsSaveInfoParser'
import { anyKind, member, nested, number, readFields, text } from '../FieldsParser'
import { SaveInfoParser } from '../SaveInfoParser'
import type { StoredNode } from '../unknownFields'
import { DashStyleSaveInfoParser } from '../values/DashStyleSaveInfoParser'
import { FontVariants } from './enums'
import { FontFamilyParser } from './FontFamilyParser'

const fields = {
  text,
  fontSize: number(30),
  fontVariants: member(FontVariants),
  fontStyle: text,
  fontWeight: text,
  fontFamily: nested(FontFamilyParser),
  background: anyKind,
  foreground: anyKind,
  opacity: number(1),
  decoration: text,
  /** The link of the run; "Hyperlink" is another child that some files have. */
  hyerlink: text,
  hyperlink: text,
  underlineBrush: anyKind,
  dashStyle: nested(DashStyleSaveInfoParser),
}

/** Characters that look alike. */
export class TextRunSaveInfoParser extends SaveInfoParser {
  static saveName = 'TextRun'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const run = readFields(node, fields, options, { _type: 'TextRun' })
    // Set even when the file has none, so the loop below can push without a check.
    Object.assign(run, { textEffects: [], extensions: [], _unknownTextEffects: [] })
    for (const item of Array.isArray(node.TextEffects) ? node.TextEffects : []) {
      const effect = readEffect(item, options)
      if (effect) run.textEffects.push(effect)
      else run._unknownTextEffects.push(item)
    }
    // The result isn't used: the extensions reach the record because this call changes run itself.
    ExtensionsSaveInfoParser.parse(node, run, { options })
    return run
  }

  static deparse(run: SaveRecord, options: ParseOptions = {}): StoredNode {
    if (!run.extensions?.length) return super.deparse(run, options)
    // Taken out of a copy, so that the base class doesn't write the extensions as a field too.
    // They become children beside Text, and one with the same name as a field would replace it.
    const { extensions, ...fields } = run
    return { ...super.deparse(fields, options), ...this.deparseExtensions(extensions, options) }
  }

  static deparseExtensions(extensions: SaveRecord[] | undefined, options: ParseOptions): StoredNode {
    return ExtensionsSaveInfoParser.deparseExtensions(extensions, { options })
  }
}

/**
 * Gives undefined when there is no parse service, no parser for the kind, or an error while
 * parsing; the caller treats these alike.
 */
function readEffect(item: StoredNode, options: ParseOptions): SaveRecord | undefined {
  const kind = getTypeName(item)
  try {
    return options.parseService?.saveInfo.get(kind)?.parse?.(item[kind], options)
  } catch {
    // The text is worth more than one of its effects.
    return undefined
  }
}
