import { isEqual, remove } from 'lodash-es'
import { buildSummaryRef } from '../create/topicCreator'
import type { SummaryNode } from '../records/topicRecords'
import { topmostNodes, type TopicTree } from './TopicTree'

/**
 * After nodes have come, gone or moved, every summary covers a run of siblings again: it takes in what came between its
 * nodes and lets go of what left them. It moves along when all its nodes did, and goes when none is left.
 */
export function fitSummaries(tree: TopicTree, moved: ReadonlySet<string> = new Set()) {
  const { summarizeNodes } = tree.map
  for (const summary of summarizeNodes) {
    const covered = coveredIds(summary)
    const run = runAround(tree, covered, moved)
    if (!isEqual(run, covered))
      summary.children = run.map(
        (nodeId) => summary.children.find((ref) => ref.nodeId === nodeId) ?? buildSummaryRef(nodeId),
      )
  }
  remove(summarizeNodes, ({ children }) => children.length === 0)
}

function runAround(tree: TopicTree, covered: string[], moved: ReadonlySet<string>): string[] {
  const left = covered.filter((id) => tree.find(id))
  const stayed = left.filter((id) => !moved.has(id))
  const anchors = stayed.length > 0 ? stayed : left
  const rows = anchors.length > 0 ? tree.rowsOf(tree.listWith(anchors[0])!) : []
  const row = rows.map((nodes) => nodes.map(({ nodeId }) => nodeId)).find((ids) => ids.includes(anchors[0]))
  if (!row) return []
  let first = row.findIndex((id) => anchors.includes(id))
  let last = row.findLastIndex((id) => anchors.includes(id))
  while (left.includes(row[first - 1])) first--
  while (left.includes(row[last + 1])) last++
  return row.slice(first, last + 1)
}

/** The runs of adjacent siblings among the named nodes that have no summary of their own yet. */
export function runsToSummarize(tree: TopicTree, ids: readonly string[]): string[][] {
  const chosen = new Set(topmostNodes(tree.map.orderChildren, new Set(ids)).map(({ nodeId }) => nodeId))
  const lists = [tree.map.orderChildren, ...tree.nodes.map(({ children }) => children)]
  const runs = lists
    .flatMap((list) => tree.rowsOf(list))
    .flatMap((row) => {
      const runsOfRow: string[][] = [[]]
      for (const { nodeId } of row) {
        if (chosen.has(nodeId)) runsOfRow.at(-1)!.push(nodeId)
        else runsOfRow.push([])
      }
      return runsOfRow.filter((run) => run.length > 0)
    })
  const isSummarized = (run: string[]) =>
    tree.map.summarizeNodes.some((summary) => isEqual(coveredIds(summary).toSorted(), run.toSorted()))
  return runs.filter((run) => !isSummarized(run))
}

function coveredIds({ children }: SummaryNode): string[] {
  return children.map(({ nodeId }) => nodeId)
}
