/*
 * Checks the layout classes by the left and top edges that they give to nodes and summaries. Most
 * tests go through one helper, which makes a layout and collects places by id. The cases cover
 * exact places, a large map that is stored and read back, summaries that push or enclose each
 * other, and the order of siblings.
 */
import { expect, test } from 'vitest'
import { BranchType, MindType, SkinType, type TopicNode } from '../records/topicRecords'
import { bushyBranches, nodeOf, summaryOf } from '../testing/nodeOf'
import { layoutOfType } from './buildTopicLayout'
import type { LaidOutNode, LaidOutSummary } from './LaidOutNode'
import { MindLayoutBase } from './MindLayoutBase'

const { BrainMap, Organization, Fishbone } = MindType

/**
 * Its box is centred on the origin, which puts its corner at -50, -25.
 */
const rootOf = (...children: TopicNode[]) => nodeOf('root', { width: 100, height: 50, children })

function layOut(
  type: MindType,
  children: TopicNode[],
  { summaries = [], ...look }: { summaries?: LaidOutSummary[]; branchType?: BranchType; skinType?: SkinType } = {},
) {
  // Making the instance also writes places into the summaries that were passed in, so they can be
  // read below.
  const layout = new (layoutOfType(type))(rootOf(...children), summaries, look.branchType, look.skinType)
  const boxes = [...layout.getNodeList(), ...summaries]
  return {
    layout,
    /** Left and top. */
    places: Object.fromEntries(boxes.map(({ nodeId, left, top }) => [nodeId, [left, top]])),
    paths: layout.getLines().map(({ path }) => path),
  }
}

const wide = { width: 60, height: 30 }

// Nodes without a size of their own are 80 by 40. The first branch to the right starts at 50 + 60
// = 110, and only an x below 0 puts one on the left.
for (const [what, type, children, places] of [
  ['branches right of the root', BrainMap, [nodeOf('a'), nodeOf('b')], { a: [110, -52.5], b: [110, 12.5] }],
  ['a branch left of the root', BrainMap, [nodeOf('a', { x: -1 })], { a: [-190, -20] }],
  ['a branch that was never on a side', BrainMap, [nodeOf('a', { x: 0 })], { a: [110, -20] }],
  ['a row below the root', Organization, [nodeOf('a'), nodeOf('b')], { a: [-92.5, 85], b: [12.5, 85] }],
  [
    'bones above and below the spine',
    Fishbone,
    [nodeOf('a', { y: -1, children: [nodeOf('b', wide), nodeOf('c', wide)] }), nodeOf('d')],
    { a: [155, -96], b: [220, -138], c: [255, -180], d: [195, 56] },
  ],
] as const)
  test(`places: ${what}`, () => {
    const { places: found } = layOut(type, [...children])
    expect(found).toEqual({ root: [-50, -25], ...places })
  })

/**
 * Boxes that merely touch don't overlap, as the comparisons are strict.
 */
const overlaps = (a: LaidOutNode, b: LaidOutNode) =>
  a.left < b.left + b.contentWidth &&
  b.left < a.left + a.contentWidth &&
  a.top < b.top + b.contentHeight &&
  b.top < a.top + a.contentHeight

/** As the file holds it, but in another order. */
const stored = ({ left, top, children, ...node }: LaidOutNode): TopicNode => ({
  ...node,
  location: { _type: 'Point', x: left, y: top },
  children: children.map(stored).toReversed(),
})

for (const type of Object.values(MindType))
  test(`nodes of a large ${type} don't overlap, and come back to their places from the file`, () => {
    const { layout, places } = layOut(type, bushyBranches(200))
    const nodes = layout.getNodeList()
    // The 200 branches and the root.
    expect(nodes).toHaveLength(201)
    const pairs = nodes.flatMap((node, index) => nodes.slice(index + 1).map((other) => [node, other] as const))
    // Compares lists of ids, so that a failure names the nodes that collide.
    expect(pairs.filter(([a, b]) => overlaps(a, b)).map(([a, b]) => [a.nodeId, b.nodeId])).toEqual([])

    // The children are stored in reverse, so the second layout can only match if sorting restores
    // their order from the places.
    const root = stored(layout.root)
    layoutOfType(type).initSort(root)
    expect(layOut(type, root.children).places).toEqual(places)
  })

test('a summary wider than its nodes moves them apart and lies beyond them', () => {
  // The nodes take 40 + 12 + 40 = 92 of the 120, so each gets 14 more. With margins of 54 and a
  // gap of 25 the column is 133 high and starts at -66.5, which puts the first node 7 lower, at
  // -59.5.
  const tall = summaryOf('s', ['a', 'b'], { width: 60, height: 120 })
  expect(layOut(BrainMap, [nodeOf('a'), nodeOf('b')], { summaries: [tall] }).places).toMatchObject({
    a: [110, -59.5],
    b: [110, 19.5],
    s: [215, -60],
  })
  // On the right the summary would be at 110 + 80 + 25 = 215. Mirrored with its width of 60 it is
  // at -275.
  const left = layOut(BrainMap, [nodeOf('a', { x: -1 })], { summaries: [summaryOf('s', ['a'], wide)] })
  expect(left.places).toMatchObject({ a: [-190, -20], s: [-275, -15] })

  const below = summaryOf('s', ['a', 'b'], { width: 120, height: 30 })
  const chart = layOut(Organization, [nodeOf('a'), nodeOf('b')], { summaries: [below] })
  expect(chart.places.s).toEqual([-60, 150])
  // The root's 50, the distance of 60, and 95 for the nodes and their summary: 40 + 25 + 30.
  expect(chart.layout.root.summaryHeight).toBe(205)
})

// Each digit is the id of a covered node, and the string is the id of the summary.
for (const [what, ranges, order] of [
  ['one over two others', ['01', '0123', '23'], ['01', '23', '0123']],
  ['two that share nodes', ['123', '012'], ['012', '123']],
] as const)
  test(`summaries lie behind each other: ${what}`, () => {
    const summaries = ranges.map((ids) => summaryOf(ids, [...ids], wide))
    const children = [...'0123'].map((id) => nodeOf(id))
    const { layout, places } = layOut(BrainMap, children, { summaries })
    expect(
      layout
        .getGroupSummarize()
        .get('root')!
        .map(({ nodeId }) => nodeId),
    ).toEqual(order)
    const reach = places[order.at(-1)!][0]!
    // The outermost begins one summary width and one gap beyond the innermost, 85 further out.
    expect(reach).toBe(places[order[0]][0]! + wide.width + 25)
  })

test('a summary whose nodes are hidden or on both sides has no place', () => {
  const child = nodeOf('child', { isHidden: true })
  const summaries = [summaryOf('hidden', ['child'], wide), summaryOf('across', ['a', 'b'], wide)]
  const children = [nodeOf('a', { children: [child] }), nodeOf('b', { x: -1 })]
  const { layout, places } = layOut(BrainMap, children, { summaries })
  expect(places).toMatchObject({ hidden: [undefined, undefined], across: [undefined, undefined] })
  expect(places).not.toHaveProperty('child')
  expect(layout.getGroupSummarize().size).toBe(0)
  expect(layout.getNodeList()[1].realChildren).toHaveLength(1)
  // Only the three shown nodes count: from -190 to 190 across, and as high as the root.
  expect(MindLayoutBase.getBoundingRect(layout.getNodeList(), summaries)).toEqual({
    x: -190,
    y: -25,
    width: 380,
    height: 50,
  })
})

test('the stored places decide the order, in a fishbone from the outside in', () => {
  const places = [
    [3, -5],
    [2, -9],
    [1, -7],
  ]
  // A function, because sorting changes the nodes in place and each type needs new ones. The ids
  // are the x values, so the joined ids show the order.
  const children = () => places.map(([x, y]) => nodeOf(`${x}`, { x, y }))
  const orders = [BrainMap, Organization, Fishbone].map((type) => {
    const root = rootOf(nodeOf('a', { children: [nodeOf('b', { children: children() })] }))
    layoutOfType(type).initSort(root)
    return root.children[0].children[0].children.map(({ nodeId }) => nodeId).join('')
  })
  // By y the order is -9, -7, -5, which gives 213. By x it is 1, 2, 3.
  expect(orders).toEqual(['213', '123', '213'])
})
