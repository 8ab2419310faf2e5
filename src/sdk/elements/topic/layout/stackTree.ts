/*
 * Gives a tree of nodes and its summaries their places, along either axis. A first pass goes from
 * the leaves up and measures how much room each subtree needs, and a second goes from the root
 * down and turns these sizes into places. All results are written into the nodes and summaries
 * themselves. The list must hold parents before their children, and the summaries of a parent must
 * be sorted from the inside out.
 */
import { keyBy, sumBy } from 'lodash-es'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'

/**
 * Field names for one direction. The same arithmetic serves both kinds of map by swapping this
 * table with the vertical one.
 */
const horizontal = {
  start: 'left',
  content: 'contentWidth',
  summaryContent: 'actualContentWidth',
  layout: 'layoutWidth',
  children: 'childrenWidth',
  margin: 'marginWidth',
  summary: 'summaryWidth',
} as const

const vertical = {
  start: 'top',
  content: 'contentHeight',
  summaryContent: 'actualContentHeight',
  layout: 'layoutHeight',
  children: 'childrenHeight',
  margin: 'marginHeight',
  summary: 'summaryHeight',
} as const

type Axis = typeof horizontal | typeof vertical

/** How trees are stacked: every node's children side by side, centred on it, at one distance from it. */
export interface Stacking {
  /** The axis that leads from parents to children, and the one on which siblings follow each other. */
  away: Axis
  across: Axis
  siblingGap(parentLevel: number): number
  /** Between summarised siblings, in the length of their summary. */
  summarizedGap: number
}

export const sideways: Pick<Stacking, 'away' | 'across'> = { away: horizontal, across: vertical }
export const downwards: Pick<Stacking, 'away' | 'across'> = { away: vertical, across: horizontal }

const summaryDistance = 25

/** Between a parent and its children, by their level. */
export function getParentDistance(childLevel: number): number {
  return childLevel <= 1 ? 60 : 40
}

/** Gives all nodes and summaries their places. The list begins with the root, whose place is known. */
export function stackTree(nodes: LaidOutNode[], summaries: GroupedSummaries, stacking: Stacking) {
  const nodesById = keyBy(nodes, 'nodeId')
  const nodesOf = (summary: LaidOutSummary) => summary.children.map(({ nodeId }) => nodesById[nodeId])

  for (const node of nodes.toReversed()) {
    const ownSummaries = summaries.get(node.nodeId) ?? []
    // Has to come after the children were measured, which resets their margins, and before the
    // parent is, which adds them up.
    for (const summary of ownSummaries) makeRoom(summary, nodesOf(summary), stacking)
    measure(node, stacking)
    // Reads the reach of inner summaries, so these must come earlier in the list.
    for (const summary of ownSummaries) reachOut(summary, nodesOf(summary), stacking)
    measureWithSummaries(node, ownSummaries, stacking)
  }
  for (const node of nodes) {
    placeChildren(node, stacking)
    for (const summary of summaries.get(node.nodeId) ?? []) place(summary, nodesOf(summary), node, stacking)
  }
}

/** A summary that is larger than its nodes moves these apart. */
function makeRoom(summary: LaidOutSummary, covered: LaidOutNode[], { across, summarizedGap }: Stacking) {
  // Counts the nodes without their margins, so room made for another summary doesn't change this
  // length.
  const length = sumBy(covered, across.layout) + (covered.length - 1) * summarizedGap
  summary[across.layout] = length
  const missing = summary[across.summaryContent] - length
  if (missing <= 0) return
  // The missing length is shared equally. A node under several summaries keeps the largest margin
  // that one of them asked for.
  for (const node of covered)
    node[across.margin] = Math.max(node[across.margin], node[across.content] + missing / covered.length)
}

function measure(node: LaidOutNode, { away, across, siblingGap }: Stacking) {
  const { children, level } = node
  // Without children there would be -1 gaps, hence the lower bound of 0.
  const gaps = Math.max(children.length - 1, 0) * siblingGap(level)
  node[across.children] = sumBy(children, across.margin) + gaps
  node[across.layout] = Math.max(node[across.content], node[across.children])
  node[across.margin] = node[across.layout]

  // The 0 covers a leaf, for which the maximum of nothing would be -Infinity.
  const longest = Math.max(...children.map((child) => child[away.layout] + getParentDistance(child.level)), 0)
  node[away.layout] = node[away.content] + longest
  node[away.margin] = node[away.layout]
  node[away.children] = node[away.layout]
}

/** A summary lies beyond its nodes with their own summaries, and beyond the summaries that it encloses. */
function reachOut(summary: LaidOutSummary, covered: LaidOutNode[], { away }: Stacking) {
  const inner = [...covered.map((node) => node[away.summary]), ...summary.depend.map((other) => other[away.layout])]
  // Counted from where the children start. Over a node 80 wide, a summary 60 wide reaches 80 + 25
  // + 60 = 165.
  summary[away.layout] = Math.max(...inner) + summaryDistance + summary[away.summaryContent]
}

function measureWithSummaries(node: LaidOutNode, summaries: LaidOutSummary[], { away, across }: Stacking) {
  const reaches =
    summaries.length > 0
      ? summaries.map((summary) => summary[away.layout])
      : node.children.map((child) => child[away.summary])
  // Adds the distance to the children and the node's own content, so the reach is counted from the
  // node's near edge, as its layout size is.
  const outermost = Math.max(...reaches, 0) + getParentDistance(node.level + 1) + node[away.content]
  node[away.summary] = reaches.length > 0 ? Math.max(node[away.layout], outermost) : node[away.layout]
  node[across.summary] = node[across.layout]
}

function placeChildren(node: LaidOutNode, { away, across, siblingGap }: Stacking) {
  // Centres the row of children on the node, whichever of the two is longer.
  let start = middleOf(node, across) - node[across.children] / 2
  for (const child of node.children) {
    // A child is centred in its margin: with 40 of content in 54 it starts 7 further on.
    child[across.start] = start + (child[across.margin] - child[across.content]) / 2
    child[away.start] = childrenStart(node, away)
    start += child[across.margin] + siblingGap(node.level)
  }
}

function place(summary: LaidOutSummary, covered: LaidOutNode[], parent: LaidOutNode, { away, across }: Stacking) {
  // Takes in the margins, so a summary is centred on all the room that its nodes were given.
  const start = Math.min(...covered.map((node) => middleOf(node, across) - node[across.margin] / 2))
  const end = Math.max(...covered.map((node) => middleOf(node, across) + node[across.margin] / 2))
  summary[across.start] = (start + end - summary[across.summaryContent]) / 2
  // The box ends where its reach ends: 110 + 165 - 60 = 215.
  summary[away.start] = childrenStart(parent, away) + summary[away.layout] - summary[away.summaryContent]
}

function middleOf(node: LaidOutNode, axis: Axis): number {
  return node[axis.start] + node[axis.content] / 2
}

function childrenStart(node: LaidOutNode, away: Axis): number {
  return node[away.start] + node[away.content] + getParentDistance(node.level + 1)
}
