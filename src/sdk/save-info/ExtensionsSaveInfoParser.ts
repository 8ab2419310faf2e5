import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ParseOptions } from '../kernel/ids/ISaveInfoService'
import { SaveInfoParser } from './SaveInfoParser'
import { childrenBeside, isKeyedNode, isUnreadList, parseUnknownReferences, type StoredNode } from './unknownFields'

interface ExtensionContext {
  options: ParseOptions
  /** Looks for parsers in a scope of the child's own name. */
  isInjectScope?: boolean
}

/** Children beside the known ones that have a parser of their own become extensions; the others stay as they are. */
export class ExtensionsSaveInfoParser {
  static parse(node: StoredNode, record: SaveRecord, context: ExtensionContext) {
    const children = childrenBeside(record, node)
    // The list in memory isn't stored under its name, so a child of that name is one of the others.
    if (record.extensions && node.Extensions) children.push(['Extensions', node.Extensions])
    const unread = children.filter(([name, child]) => {
      const extension = readExtension(name, child, optionsFor(name, context))
      if (extension) record.extensions?.push(extension)
      return !extension
    })
    record._unknownFields = Object.fromEntries(unread)
    parseUnknownReferences(record._unknownFields, context.options.parseService)
  }

  /** Lifts the written items of "Extensions" to children of their own. */
  static deparse(written: StoredNode): StoredNode {
    const { Extensions: extensions, ...others } = written
    if (!Array.isArray(extensions) || extensions.length === 0 || isUnreadList(extensions)) return written
    return Object.assign(others, ...extensions)
  }

  /** The children that the extensions become, by their kinds. */
  static deparseExtensions(extensions: SaveRecord[] | undefined, context: ExtensionContext): StoredNode {
    const children = (extensions ?? [])
      .filter(({ _type }) => _type)
      .map((extension) => {
        const kind = extension._type!
        const options = optionsFor(kind, context)
        const parser = options.parseService?.saveInfo.get(kind, options) ?? SaveInfoParser
        return [kind, parser.deparse!(extension, options)]
      })
    return Object.fromEntries(children)
  }
}

function optionsFor(kind: string, { options, isInjectScope }: ExtensionContext): ParseOptions {
  return isInjectScope ? { ...options, scopeName: kind } : options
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
