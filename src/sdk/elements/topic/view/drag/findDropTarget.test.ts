import { expect, test } from 'vitest'
import { layoutOfType } from '../../layout/buildTopicLayout'
import { MindLayoutBase } from '../../layout/MindLayoutBase'
import { MindType, NodeDropType } from '../../records/topicRecords'
import { nodeOf } from '../../testing/nodeOf'
import { findDropTarget } from './findDropTarget'

const { child, beforeSibling: before, afterSibling: after } = NodeDropType
const { BrainMap, Organization, Fishbone } = MindType

// All boxes are 80 × 40, and the root's centre is at 0, 0.
for (const [type, children, drops] of [
  // a and b begin at 100 with their middles at -32.5 and 32.5, a1 begins at 220.
  [
    BrainMap,
    [nodeOf('a', { children: [nodeOf('a1')] }), nodeOf('b')],
    [
      [120, -60, before, 'a'],
      [120, -20, after, 'a'],
      [190, 40, child, 'b'],
      [190, -40, before, 'a1'],
      [310, -40, child, 'a1'],
      [120, 60, after, 'b'],
      [-60, 0, child, 'root'],
      [500, 0],
    ],
  ],
  // In a row from 80 down with their middles at -52.5 and 52.5, a1 from 160 down.
  [
    Organization,
    [nodeOf('a', { children: [nodeOf('a1')] }), nodeOf('b')],
    [
      [-100, 90, before, 'a'],
      [-30, 90, after, 'a'],
      [50, 130, child, 'b'],
      [-40, 230, child, 'a1'],
      [0, 290],
    ],
  ],
  // The label a has its corner at (145, -96), a1 on its bone the one at (218, -148). Below the spine is nothing.
  [
    Fishbone,
    [nodeOf('a', { y: -1, children: [nodeOf('a1')] })],
    [
      [100, -60, before, 'a'],
      [150, -60, after, 'a'],
      [200, -120, before, 'a1'],
      [270, -120, child, 'a1'],
      [200, -180, child, 'a'],
      [200, 30, child, 'root'],
    ],
  ],
] as const)
  test(`nodes dropped into a ${type} land where the pointer is`, () => {
    const organizationMind = new (layoutOfType(type))(nodeOf('root', { children: [...children] }), [])
    const mindInfo = MindLayoutBase.getBoundingRect(organizationMind.getNodeList(), [])
    const found = drops.map(([x, y]) => {
      const target = findDropTarget({ organizationMind, mindInfo }, type, { x, y })
      return target ? [x, y, target.type, target.node.nodeId] : [x, y]
    })
    expect(found).toEqual(drops)
  })
