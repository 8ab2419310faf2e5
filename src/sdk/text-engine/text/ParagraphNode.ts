/**
 * One paragraph: a node of the paragraph tree. The sums over each node's subtree answer where a paragraph stands
 * without walking the others.
 */
export class ParagraphNode {
  /** Chars, the delimiter among them. */
  TotalLength = 0
  DelimiterLength = 0
  /** True is red. */
  Color = false
  Left: ParagraphNode | null = null
  Right: ParagraphNode | null = null
  Parent: ParagraphNode | null = null
  /** Nodes of the subtree, this one included. */
  NodeTotalCount = 0
  /** Chars of the subtree. */
  NodeTotalLength = 0
  IsDeleted = false

  /** From 1. */
  get ParagraphNumber(): number {
    return sumBefore(this, 'NodeTotalCount', () => 1) + 1
  }

  get StartOffset(): number {
    return sumBefore(this, 'NodeTotalLength', (node) => node.TotalLength)
  }

  /** Without the delimiter. */
  get Length(): number {
    return this.TotalLength - this.DelimiterLength
  }

  /** Where the delimiter begins. */
  get EndOffset(): number {
    return this.StartOffset + this.Length
  }

  get FrontOffset(): number {
    return this.StartOffset
  }

  get BehindOffset(): number {
    return this.EndOffset
  }

  get LeftMost(): ParagraphNode {
    return outermost(this, 'Left')
  }

  get RightMost(): ParagraphNode {
    return outermost(this, 'Right')
  }

  get NextNode(): ParagraphNode | null {
    return this.Right?.LeftMost ?? ancestorFrom(this, 'Left')
  }

  get PreviousNode(): ParagraphNode | null {
    return this.Left?.RightMost ?? ancestorFrom(this, 'Right')
  }

  ResetNode() {
    this.TotalLength = 0
    this.DelimiterLength = 0
    this.IsDeleted = false
    this.Color = false
    this.Left = this.Right = this.Parent = null
  }

  InitNode(): this {
    this.NodeTotalCount = 1
    this.NodeTotalLength = this.TotalLength
    return this
  }

  /** Paragraphs are told apart by identity. */
  Equals(_other: unknown): boolean {
    return false
  }
}

type Side = 'Left' | 'Right'

function outermost(node: ParagraphNode, side: Side): ParagraphNode {
  for (let child = node[side]; child; child = node[side]) node = child
  return node
}

/** The nearest ancestor that has the node on the given side. */
function ancestorFrom(node: ParagraphNode, side: Side): ParagraphNode | null {
  while (node.Parent && node.Parent[side] !== node) node = node.Parent
  return node.Parent
}

/** Sums up all paragraphs before a node. */
function sumBefore(
  node: ParagraphNode,
  subtreeSum: 'NodeTotalCount' | 'NodeTotalLength',
  own: (node: ParagraphNode) => number,
): number {
  if (node.IsDeleted) throw new Error('true')
  let sum = node.Left?.[subtreeSum] ?? 0
  for (; node.Parent; node = node.Parent) {
    if (node === node.Parent.Right) sum += own(node.Parent) + (node.Parent.Left?.[subtreeSum] ?? 0)
  }
  return sum
}
