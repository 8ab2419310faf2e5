import type { ParseOptions } from '../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../model/SaveRecord'
import { SaveInfoParser } from './SaveInfoParser'
import { childrenBeside, isKeyedNode, parseUnknownReferences, type StoredNode } from './unknownFields'

interface ExtensionContext {
  options: ParseOptions
  /** Looks for parsers in a scope of the child's own name. */
  isInjectScope?: boolean
}

/** Children beside the known ones that have a parser of their own become extensions; the others stay as they are. */
export class ExtensionsSaveInfoParser extends SaveInfoParser {
  static parse(node: StoredNode, record: SaveRecord = {}, context: ExtensionContext = { options: {} }) {
    const { options, isInjectScope } = context
    const unread = childrenBeside(record, node).filter(([name, child]) => {
      const extension = readExtension(name, child, isInjectScope ? { ...options, scopeName: name } : options)
      if (extension) record.extensions?.push(extension)
      return !extension
    })
    record._unknownFields = Object.fromEntries(unread)
    parseUnknownReferences(record._unknownFields, options.parseService)
  }

  /** Lifts the written items of "Extensions" to children of their own. */
  static deparse(written: StoredNode): StoredNode {
    const { Extensions: extensions, ...others } = written
    if (!Array.isArray(extensions) || extensions.length === 0) return written
    return Object.assign(others, ...extensions)
  }
}

function readExtension(name: string, child: unknown, options: ParseOptions): SaveRecord | undefined {
  if (!isKeyedNode(child)) return undefined
  try {
    return options.parseService?.saveInfo.get(name, options)?.parse?.(child, options)
  } catch {
    // What can't be read is kept as it is.
    return undefined
  }
}
