import type { StoredNode } from '../../save-info/unknownFields'

export type Attributes = Record<string, string>

/**
 * Our records have no attributes. Those that other programs write, names of their namespaces among them, are kept beside
 * the record that holds the element: by the element's name, one after another when it is repeated.
 */
const attributesIn = new WeakMap<StoredNode, Map<string, Attributes[]>>()

export function keepAttributes(parent: StoredNode, name: string, place: number, attributes: Attributes) {
  let kept = attributesIn.get(parent)
  if (!kept) attributesIn.set(parent, (kept = new Map()))
  const repeated = kept.get(name) ?? []
  repeated[place] = attributes
  kept.set(name, repeated)
}

export function attributesOf(parent: StoredNode, name: string, place = 0): Attributes | undefined {
  return attributesIn.get(parent)?.get(name)?.[place]
}

/** For a record that takes the place of the other one. */
export function takeOverAttributes(from: StoredNode, to: StoredNode) {
  const kept = attributesIn.get(from)
  if (kept) attributesIn.set(to, kept)
}
