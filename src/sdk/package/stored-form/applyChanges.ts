import { isKeyedNode, isUnwritten, markUnread, type StoredNode } from '../../save-info/unknownFields'
import { isSame } from './isSame'
import { takeOverAttributes } from '../xml/attributes'
import { identityOf, pairWithEarlier, pairWithStored } from './pairLists'

/** A part of a courseware, or what lies below one of its elements, in three forms. */
export interface Forms<Form = unknown> {
  /** As it stands in the file, with all that this program doesn't know. */
  stored: Form
  /** What our writer makes of that. */
  before: Form
  /** What our writer makes of it now. */
  after: Form
}

/**
 * The stored form, changed only where somebody edited. Programs of many versions write coursewares; what they know and
 * this one doesn't must outlive each save.
 */
export function applyChanges(part: Forms<StoredNode>): StoredNode {
  return new ChangedPart(part).apply(part) as StoredNode
}

interface ChangedItem {
  content: unknown
  /** Among the stored items. */
  place?: number
  /** Its place among those that our writer made of them. */
  earlier?: number
}

class ChangedPart {
  private elements?: Map<string, Omit<Forms, 'after'>>

  constructor(private part: Omit<Forms, 'after'>) {}

  apply({ stored, before, after }: Forms): unknown {
    if (isSame(before, after) || (isUnwritten(after) && stored)) return stored
    // Our models complete what the file lacks, with new ids each time.
    if (typeof stored !== 'object' && before && isSame(before, after, true)) return stored
    const forms = [stored, before, after]
    // An empty element is stored as a text, whatever it could hold.
    if (forms.some(Array.isArray) && forms.every((form) => !form || Array.isArray(form)))
      return this.changeList({ stored: listOf(stored), before: listOf(before), after: listOf(after) })
    if (!isKeyedNode(after) || !forms.every((form) => !form || isKeyedNode(form))) return this.keepMoved(after)
    const records = { stored: (stored || {}) as StoredNode, before: (before || {}) as StoredNode, after }
    return isOtherKind(records) ? after : this.changeFields(records)
  }

  private changeFields({ stored, before, after }: Forms<StoredNode>): StoredNode {
    const changed: StoredNode = {}
    takeOverAttributes(stored, changed)
    for (const name of new Set([...Object.keys(stored), ...Object.keys(after)])) {
      const content = this.apply({ stored: stored[name], before: before[name], after: after[name] })
      if (content !== undefined) changed[name] = content
    }
    return changed
  }

  private changeList({ stored, before, after }: Forms<unknown[]>): unknown[] {
    const { origins, unread, completed } = pairWithStored(before, stored)
    const items = pairWithEarlier(after, before).flatMap((earlier = -1, index): ChangedItem[] => {
      const place = origins[earlier]
      if (completed.has(earlier) && isSame(before[earlier], after[index], true)) return []
      if (place === undefined) return [{ content: this.keepMoved(after[index]) }]
      const content = this.apply({ stored: stored[place], before: before[earlier], after: after[index] })
      return [{ content, place, earlier }]
    })

    // What nobody moved keeps its place among the items that nobody read. All else follows the item before it.
    const staying = new Set(longestRise(items.map(({ earlier }) => earlier)).map((index) => items[index]))
    const itemAt = new Map([...staying].map((item) => [item.place, item]))
    const list = stored.flatMap((content, place): ChangedItem[] => {
      const item = unread.has(place) ? { content } : itemAt.get(place)
      return item ? [item] : []
    })
    let last = -1
    for (const item of items) {
      if (staying.has(item)) last = list.indexOf(item)
      else list.splice(++last, 0, item)
    }
    return markUnread(list.map(({ content }) => content))
  }

  /** Elements that went into a group, or came out of one, are new in their list and yet the stored ones. */
  private keepMoved(node: unknown): unknown {
    if (!isKeyedNode(node)) return node
    const [kind] = Object.keys(node)
    const forms = this.storedElements.get(identityOf(node) ?? '')
    if (forms) return this.apply({ ...forms, after: node })
    const content = node[kind]
    if (!isKeyedNode(content) || !Array.isArray(content.Elements)) return node
    return { [kind]: { ...content, Elements: content.Elements.map((element) => this.keepMoved(element)) } }
  }

  private get storedElements() {
    if (this.elements) return this.elements
    const elements = (this.elements = new Map<string, Omit<Forms, 'after'>>())
    const collect = (stored: unknown, before: unknown) => {
      if (Array.isArray(stored) && Array.isArray(before))
        pairWithStored(before, stored).origins.forEach((place, index) => {
          const forms = { stored: stored[place ?? -1], before: before[index] }
          const identity = identityOf(forms.before)
          if (place === undefined || !identity) return
          elements.set(identity, forms)
          collect(forms.stored, forms.before)
        })
      else if (isKeyedNode(stored) && isKeyedNode(before))
        for (const name in before)
          if (name === 'Elements' || isKeyedNode(before[name])) collect(stored[name], before[name])
    }
    collect(this.part.stored, this.part.before)
    return elements
  }
}

const listOf = (form: unknown) => (form || []) as unknown[]

/**
 * A brush or a geometry stands in its field as {Kind: form}, and shares nothing with one of another kind that it takes
 * the place of.
 */
function isOtherKind({ stored, before, after }: Forms<StoredNode>): boolean {
  const [kind, ...others] = Object.keys(after)
  const [kindBefore = kind, ...othersBefore] = Object.keys(before)
  if (others.length > 0 || othersBefore.length > 0) return false
  return kind !== kindBefore || !Object.hasOwn(stored, kind)
}

/** The places of a longest run of growing numbers. Gaps don't count. */
function longestRise(numbers: readonly (number | undefined)[]): number[] {
  /** At each length, the run that ends with the lowest number. */
  const runs: number[][] = []
  numbers.forEach((number, place) => {
    if (number === undefined) return
    const length = runs.findLastIndex((run) => numbers[run.at(-1)!]! < number) + 1
    runs[length] = [...(runs[length - 1] ?? []), place]
  })
  return runs.at(-1) ?? []
}
