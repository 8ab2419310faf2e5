import { unwrittenNode, type StoredNode } from '../../save-info/unknownFields'
import { toJsonx } from '../xml/toJsonx'
import { toXml } from '../xml/toXml'

function isReadable(node: StoredNode): boolean {
  try {
    return toJsonx(toXml(node)) !== undefined
  } catch {
    return false
  }
}

/** A written slide without the elements that nobody could read again. */
export function withoutUnreadable(part: StoredNode): StoredNode {
  const [[root, fields]] = Object.entries(part) as [string, StoredNode][]
  const { Elements: elements } = fields
  if (!Array.isArray(elements)) return part
  const kept = (elements as StoredNode[]).map((element) => {
    if (isReadable(element)) return element
    const [[kind, content]] = Object.entries(element) as [string, StoredNode][]
    return { [kind]: unwrittenNode(content.Id) }
  })
  return { [root]: { ...fields, Elements: kept } }
}
