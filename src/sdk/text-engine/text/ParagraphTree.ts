/*
 * Finds a paragraph by offset or number by walking down from the root, using the counts and
 * lengths that each node keeps for its subtree. Every change of links is followed by
 * UpdateAfterChildrenChange, which carries new sums upwards; lookups here and the offsets computed
 * by the nodes depend on it. Insertion and removal first correct links and sums, then restore the
 * balance by recolouring and rotating. A missing child counts as black throughout.
 */
import { EnumerableCollection } from '../values/collections'
import type { CaretOffset, DocumentOffset } from './offsets'
import { ParagraphNode } from './ParagraphNode'

const RED = true
const BLACK = false

/** The paragraphs in document order, in a red-black tree: it finds, adds and removes one in logarithmic time. */
export class ParagraphTree extends EnumerableCollection<ParagraphNode> {
  static readonly RED = RED
  static readonly BLACK = BLACK

  private root: ParagraphNode = new ParagraphNode().InitNode()

  get Root(): ParagraphNode {
    return this.root
  }

  get ParagraphCount(): number {
    return this.root.NodeTotalCount
  }

  get Count(): number {
    return this.ParagraphCount
  }

  *[Symbol.iterator](): Iterator<ParagraphNode> {
    for (let node: ParagraphNode | null = this.root.LeftMost; node; node = node.NextNode) yield node
  }

  override count(predicate?: (node: ParagraphNode) => boolean): number {
    return predicate ? super.count(predicate) : this.ParagraphCount
  }

  override elementAtOrDefault(index: number): ParagraphNode | null {
    if (index < 0) throw new Error('Negative index is forbiden')
    return index < this.ParagraphCount ? this.GetParagraphNodeByNumber(index + 1) : null
  }

  /** A delimiter belongs to the paragraph that it ends; the offset behind the last char gives the last paragraph. */
  GetParagraphNodeByDocumentOffset(offset: number | DocumentOffset): ParagraphNode {
    let rest = typeof offset === 'number' ? offset : offset.Offset
    // No paragraph holds this offset, so the walk below would run off the right edge and throw.
    if (rest === this.root.NodeTotalLength) return this.root.RightMost

    let node: ParagraphNode | null = this.root
    while (node) {
      if (node.Left && rest < node.Left.NodeTotalLength) {
        node = node.Left
        continue
      }
      // With lengths 3 (left), 4 (this node) and 2 (right), offset 5 gives 5 - 7 = -2 and ends
      // here, while offset 8 goes right with a rest of 1. A negative offset ends at the first
      // paragraph.
      rest -= (node.Left?.NodeTotalLength ?? 0) + node.TotalLength
      if (rest < 0) return node
      node = node.Right
    }
    throw new Error('文档树还没构建完成，不能调用此方法，请确定文本已经渲染完成')
  }

  /** At the start of a paragraph the caret belongs to it, elsewhere to the paragraph of the char before it. */
  GetParagraphNodeByCaretOffset(caret: CaretOffset): ParagraphNode {
    // In "ab\ncd", offset 2 is the delimiter. With the flag the lookup uses 3 and gives the second
    // paragraph, without it the first.
    return this.GetParagraphNodeByDocumentOffset(caret.IsAtParagraphStart ? caret.Offset + 1 : caret.Offset)
  }

  /** From 1 to the paragraph count. */
  GetParagraphNodeByNumber(paragraphNumber: number): ParagraphNode {
    let rest = paragraphNumber - 1
    let node = this.root
    while (true) {
      const before: number = node.Left?.NodeTotalCount ?? 0
      if (node.Left && rest < before) {
        node = node.Left
      } else if (rest === before) {
        return node
      } else {
        // Skips the left subtree and this node, so the rest counts within the right subtree.
        rest -= before + 1
        node = node.Right!
      }
    }
  }

  InsertParagraphNodeAfter(node: ParagraphNode, totalLength: number): ParagraphNode {
    const inserted = new ParagraphNode()
    inserted.TotalLength = totalLength
    inserted.InitNode()
    inserted.Color = RED

    // The place right after a node is the free left side of the first node in its right subtree,
    // or its own right side if that is empty.
    const next = node.Right?.LeftMost
    if (next) next.Left = inserted
    else node.Right = inserted
    inserted.Parent = next ?? node
    // Has to come before balancing, as a rotation corrects only the two nodes it turns and relies
    // on the sums above them.
    this.UpdateAfterChildrenChange(inserted.Parent)
    this.balanceAfterInsert(inserted)
    return inserted
  }

  /** The other nodes keep their identity. */
  RemoveParagraphNode(node: ParagraphNode) {
    if (node.Left && node.Right) {
      const next = node.Right.LeftMost
      // The successor has no left child, so unlink can take it out. It then takes over the place
      // and colour of the node, which keeps the balance that unlink has restored.
      this.unlink(next)
      this.putInPlace(next, node)
      // The children are read only now, because balancing in unlink may have changed them.
      this.setChildren(next, node.Left, node.Right)
      next.Color = node.Color
      this.UpdateAfterChildrenChange(next)
      // The update before stops at once if the successor's former sums happen to equal its new
      // ones, while the ancestors still contain the removed node's length.
      this.UpdateAfterChildrenChange(next.Parent)
    } else {
      this.unlink(node)
    }
    node.IsDeleted = true
  }

  RebuildTree(nodes: readonly ParagraphNode[]) {
    if (!nodes.length) throw new Error()
    for (const node of nodes) node.InitNode()
    // The number of binary digits is the number of levels: 5 nodes are "101", so 3 levels.
    this.root = this.buildSubtree(nodes, 0, nodes.length, nodes.length.toString(2).length)!
    this.root.Parent = null
    // A single node stands on level 1 and would come out red, but the root has to be black.
    this.root.Color = BLACK
  }

  /** Brings the sums of a node and its ancestors up to date. */
  UpdateAfterChildrenChange(changed: ParagraphNode | null) {
    for (let node = changed; node; node = node.Parent) {
      const { Left, Right } = node
      const count = 1 + (Left?.NodeTotalCount ?? 0) + (Right?.NodeTotalCount ?? 0)
      const length = node.TotalLength + (Left?.NodeTotalLength ?? 0) + (Right?.NodeTotalLength ?? 0)
      // Unchanged sums here mean unchanged sums above, so a call must begin at the lowest node
      // that changed.
      if (count === node.NodeTotalCount && length === node.NodeTotalLength) return
      node.NodeTotalCount = count
      node.NodeTotalLength = length
    }
  }

  /** Only the deepest level is red, so every path down passes the same number of black nodes. */
  private buildSubtree(nodes: readonly ParagraphNode[], from: number, to: number, height: number) {
    if (from === to) return null
    // The middle node becomes the parent. For 5 nodes that is node 2 with 1 and 4 below it, and 0
    // and 3 are the red ones on the last level.
    const middle = (from + to) >> 1
    const node = nodes[middle]
    this.setChildren(
      node,
      this.buildSubtree(nodes, from, middle, height - 1),
      this.buildSubtree(nodes, middle + 1, to, height - 1),
    )
    node.Color = height === 1 ? RED : BLACK
    // The node is linked to its parent only after this returns, so this sets its own sums from its
    // finished children.
    this.UpdateAfterChildrenChange(node)
    return node
  }

  private setChildren(node: ParagraphNode, left: ParagraphNode | null, right: ParagraphNode | null) {
    node.Left = left
    node.Right = right
    if (left) left.Parent = node
    if (right) right.Parent = node
  }

  /**
   * Changes only the link from above. The old node keeps its own links, and sums are left to the
   * caller.
   */
  private putInPlace(node: ParagraphNode | null, old: ParagraphNode) {
    const parent = old.Parent
    if (node) node.Parent = parent
    if (!parent) this.root = node!
    else if (parent.Left === old) parent.Left = node
    else parent.Right = node
  }

  /** Takes out a node with at most one child. */
  private unlink(node: ParagraphNode) {
    const parent = node.Parent
    const child = node.Left ?? node.Right
    this.putInPlace(child, node)
    this.UpdateAfterChildrenChange(parent)
    // A red node takes no black from any path. If a black one goes, its red child can turn black
    // in its stead; otherwise the paths through this place are one black short.
    if (node.Color === RED) return
    if (child?.Color === RED) child.Color = BLACK
    else this.balanceAfterRemove(child, parent)
  }

  private balanceAfterInsert(inserted: ParagraphNode) {
    let node = inserted
    while (true) {
      let parent = node.Parent
      if (!parent) {
        node.Color = BLACK
        return
      }
      if (parent.Color === BLACK) return

      // The root is black, so a red parent has a parent of its own.
      const grandparent = parent.Parent!
      const uncle = grandparent.Left === parent ? grandparent.Right : grandparent.Left
      if (uncle?.Color === RED) {
        parent.Color = uncle.Color = BLACK
        grandparent.Color = RED
        // Recolouring keeps the black count, but the grandparent is now red and may clash with its
        // own parent, so the check goes on two levels higher.
        node = grandparent
        continue
      }

      const isLeftSide = parent === grandparent.Left
      // A node on the inner side is first turned outwards. It then stands above its old parent and
      // takes that role in the last rotation.
      if (isLeftSide !== (node === parent.Left)) {
        this.rotate(parent, isLeftSide)
        parent = node
      }
      parent.Color = BLACK
      grandparent.Color = RED
      this.rotate(grandparent, !isLeftSide)
      return
    }
  }

  /**
   * Called when the paths through `node` have one black less than those through its sibling. The
   * node may be null, hence the separate parent.
   */
  private balanceAfterRemove(node: ParagraphNode | null, parent: ParagraphNode | null) {
    if (!parent) return
    const isLeft = parent.Left === node
    // A function, since the rotations below change which node is the sibling.
    const sibling = () => (isLeft ? parent.Right : parent.Left)

    // Turns a red sibling upwards, so that the node gets a black sibling under a red parent and
    // the cases below apply.
    if (sibling()?.Color === RED) {
      parent.Color = RED
      sibling()!.Color = BLACK
      this.rotate(parent, isLeft)
    }

    const near = sibling()
    if (!near) return
    if (near.Color === BLACK && !near.Left?.Color && !near.Right?.Color) {
      // Takes one black from the sibling's side too. A red parent can make up for it by turning
      // black; under a black one the whole subtree is short, and the search moves up.
      near.Color = RED
      if (parent.Color === RED) parent.Color = BLACK
      else this.balanceAfterRemove(parent, parent.Parent)
      return
    }

    const inner = isLeft ? near.Left : near.Right
    const outer = isLeft ? near.Right : near.Left
    // The last rotation needs a red child on the outer side, so a lone red inner child is turned
    // there first.
    if (inner?.Color === RED && !outer?.Color) {
      near.Color = RED
      inner.Color = BLACK
      this.rotate(near, !isLeft)
    }

    const far = sibling()!
    // The lifted sibling takes the parent's colour, so nothing changes for the nodes above, and
    // the short side gains the parent as an extra black.
    far.Color = parent.Color
    parent.Color = BLACK
    const farOuter = isLeft ? far.Right : far.Left
    if (farOuter) farOuter.Color = BLACK
    this.rotate(parent, isLeft)
  }

  /** Lifts the child of the other side into the node's place. */
  private rotate(node: ParagraphNode, toLeft: boolean) {
    const lifted = toLeft ? node.Right! : node.Left!
    // Comes first because it reads the node's parent, which the steps below overwrite.
    this.putInPlace(lifted, node)
    if (toLeft) {
      // The node has to take the lifted node's inner child before the next line replaces that link
      // with the node itself.
      this.setChildren(node, node.Left, lifted.Left)
      this.setChildren(lifted, node, lifted.Right)
    } else {
      this.setChildren(node, lifted.Right, node.Right)
      this.setChildren(lifted, lifted.Left, node)
    }
    // The node has lost at least the lifted one, so its count differs and the update goes on to
    // the lifted node. Above that the sums are as before, and it stops.
    this.UpdateAfterChildrenChange(node)
  }
}
