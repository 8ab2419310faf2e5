/**
 * Keeps elements in a chain of nodes in which each insertion hands back a function that removes
 * exactly its own node, without a search. Removers, shift and pop share one unlinking step, and a
 * flag on the node makes a repeated removal harmless. The ends and the count are updated along
 * with the links.
 */
interface Node<T> {
  element: T
  next?: Node<T>
  prev?: Node<T>
  isLinked: boolean
}

/** A doubly linked list whose insertions return a remover, so that unsubscribing takes constant time. */
export class LinkedList<T> {
  private first?: Node<T>
  private last?: Node<T>
  private count = 0

  get size() {
    return this.count
  }

  isEmpty() {
    return this.count === 0
  }

  push(element: T): () => void {
    const node: Node<T> = { element, prev: this.last, isLinked: true }
    if (this.last) this.last.next = node
    else this.first = node
    this.last = node
    return this.linked(node)
  }

  unshift(element: T): () => void {
    const node: Node<T> = { element, next: this.first, isLinked: true }
    if (this.first) this.first.prev = node
    else this.last = node
    this.first = node
    return this.linked(node)
  }

  shift(): T | undefined {
    const node = this.first
    if (node) this.unlink(node)
    return node?.element
  }

  pop(): T | undefined {
    const node = this.last
    if (node) this.unlink(node)
    return node?.element
  }

  clear() {
    // Every node is detached, so that a remover kept from before leaves the list alone.
    for (let node = this.first; node;) {
      // Read before detach, which clears the link the loop needs to go on.
      const next: Node<T> | undefined = node.next
      detach(node)
      node = next
    }
    this.first = this.last = undefined
    this.count = 0
  }

  *[Symbol.iterator](): Iterator<T> {
    // Removing the node being visited ends the walk early, because its next is cleared; Emitter
    // therefore delivers from a copy.
    for (let node = this.first; node; node = node.next) yield node.element
  }

  forEach(visit: (element: T) => void) {
    for (let node = this.first; node; node = node.next) visit(node.element)
  }

  private linked(node: Node<T>) {
    this.count++
    return () => this.unlink(node)
  }

  private unlink(node: Node<T>) {
    // A remover may be called again, or after shift, pop or clear; the count must not drop twice.
    if (!node.isLinked) return
    if (node.prev) node.prev.next = node.next
    else this.first = node.next
    if (node.next) node.next.prev = node.prev
    else this.last = node.prev
    detach(node)
    this.count--
  }
}

/**
 * Leaves the neighbours untouched, so unlink has to join them first.
 */
function detach(node: Node<unknown>) {
  node.next = node.prev = undefined
  node.isLinked = false
}
