/*
 * Builds nodes, summaries and whole trees for layout tests, with sizes and places that are the
 * same on every run.
 */
import { range } from 'lodash-es'
import type { Point, Size } from '../../../kernel/base/PositionInfo'
import { buildSummaryRef } from '../create/topicCreator'
import type { LaidOutSummary } from '../layout/LaidOutNode'
import type { TopicNode } from '../records/topicRecords'

interface Fields extends Partial<Point & Size> {
  children?: TopicNode[]
  isHidden?: boolean
}

/** A node without a text. Its place tells its side. */
export function nodeOf(nodeId: string, fields: Fields = {}): TopicNode {
  // The default `children` is a new array for each call, so `bushyBranches` can push into one node
  // without touching others.
  const { width = 80, height = 40, x = 1, y = 1, children = [], isHidden = false } = fields
  return {
    _type: 'Node',
    nodeId,
    contents: [],
    children,
    expanded: !isHidden,
    location: { _type: 'Point', x, y },
    contentWidth: width,
    contentHeight: height,
    actualContentWidth: width,
    actualContentHeight: height,
  }
}

export function summaryOf(nodeId: string, covered: string[], { width, height }: Size): LaidOutSummary {
  return {
    ...nodeOf(nodeId, { width, height }),
    _type: 'Node',
    children: covered.map(buildSummaryRef),
    layoutWidth: 0,
    layoutHeight: 0,
    depend: [],
  }
}

/** The first-level nodes of a map with boxes of many sizes, on all sides and several levels deep. */
export function bushyBranches(count: number): TopicNode[] {
  // The remainders spread widths over 60 to 160 and heights over 30 to 70: node 1 gets 97 by 53.
  const nodes = range(count).map((index) =>
    nodeOf(`${index}`, {
      width: 60 + ((index * 37) % 101),
      height: 30 + ((index * 23) % 41),
      x: index % 2 ? 1 : -1,
      y: index % 3 ? 1 : -1,
    }),
  )
  const firstLevel = nodes.slice(0, 8)
  // Three nodes go to each parent in turn: 8 to 10 under node 0, 11 to 13 under node 1. From 32 on
  // they hang under node 8, a level deeper.
  nodes.slice(8).forEach((node, index) => nodes[Math.floor(index / 3)].children.push(node))
  return firstLevel
}
