/*
 * Picks the summaries that can be shown among the given nodes and sorts them for stacking. They
 * are gathered by the parent of their first node, then compared in pairs by the range of siblings
 * that they span. The summaries themselves are changed, so whoever holds them sees the result.
 */
import { keyBy } from 'lodash-es'
import type { NodeDirection } from '../records/topicRecords'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'

/** The summaries whose nodes are all among the given ones. They are shown, and face the given direction. */
export function groupSummarize(
  nodes: readonly LaidOutNode[],
  summaries: readonly LaidOutSummary[],
  direction: NodeDirection,
): GroupedSummaries {
  const nodesById = keyBy(nodes, 'nodeId')
  const groups = new Map<LaidOutNode, LaidOutSummary[]>()
  for (const summary of summaries) {
    const covered = summary.children.map(({ nodeId }): LaidOutNode | undefined => nodesById[nodeId])
    const parent = covered[0]?.parent
    // Skips a summary without nodes, and one with a node that is not in the list.
    if (!parent || covered.includes(undefined)) continue
    Object.assign(summary, { expanded: true, direction, depend: [] })
    groups.set(parent, [...(groups.get(parent) ?? []), summary])
  }
  return new Map([...groups].map(([parent, group]) => [parent.nodeId, fromInsideOut(group, parent)]))
}

/** Summaries that share nodes lie behind each other, the one over more nodes outside. */
function fromInsideOut(summaries: LaidOutSummary[], parent: LaidOutNode): LaidOutSummary[] {
  const ranges = summaries.map((summary) => ({ summary, ...rangeOf(summary, parent) }))
  ranges.forEach((one, index) => {
    for (const other of ranges.slice(index + 1)) {
      if (one.last < other.first || other.last < one.first) continue
      // Of equal ranges the earlier summary is outside. Where ranges only cross, the one that
      // begins later is: 1 to 3 lies outside 0 to 2. An outer range never ends before its inner
      // one, so no circle can arise.
      const outer = contains(one, other) ? one : contains(other, one) ? other : one.first > other.first ? one : other
      outer.summary.depend.push(outer === one ? other.summary : one.summary)
    }
  })

  const ordered: LaidOutSummary[] = []
  let rest = summaries
  while (rest.length > 0) {
    // Each round takes the summaries whose inner ones are all placed in the order: 01 and 23
    // first, then 0123.
    const isFree = ({ depend }: LaidOutSummary) => depend.every((inner) => ordered.includes(inner))
    const [free, bound] = [rest.filter(isFree), rest.filter((summary) => !isFree(summary))]
    ordered.push(...free)
    rest = bound
  }
  return ordered
}

interface Range {
  first: number
  last: number
}

function rangeOf(summary: LaidOutSummary, { children }: LaidOutNode): Range {
  const ids = new Set(summary.children.map(({ nodeId }) => nodeId))
  const isCovered = ({ nodeId }: LaidOutNode) => ids.has(nodeId)
  // Siblings between the first and the last covered one count too.
  return { first: children.findIndex(isCovered), last: children.findLastIndex(isCovered) }
}

function contains(outer: Range, inner: Range): boolean {
  return outer.first <= inner.first && outer.last >= inner.last
}
