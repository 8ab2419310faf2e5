/*
 * Checks that folding a map, saving it and opening it again leaves every branch on its side, in
 * its order and under its parent. Each type of map is combined with each way of folding. The map
 * is first edited on both sides, and its sides are noted as text to compare with after every
 * reopening.
 */
import { expect, test } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { buildTopicNode, topicCreator } from '../create/topicCreator'
import { TopicTree } from '../editing/TopicTree'
import { openFile } from '../testing/openFile'
import { TopicModel } from '../TopicModel'
import { MindType, NodeDirection, NodeDropType, type TopicNode } from './topicRecords'

const { left, right } = NodeDirection
const { child, beforeSibling, afterSibling } = NodeDropType

const modelOf = (initData: SaveRecord) => new TopicModel({ id: 'map', initData })

/** The branches of each side, with what hangs on them. */
function sidesOf({ data }: TopicModel): string[] {
  // A node with children is written like "one(a b c)", so the comparison covers nesting and order
  // as well as the side.
  const write = (nodes: TopicNode[]): string =>
    nodes.map(({ nodeId, children }) => (children.length > 0 ? `${nodeId}(${write(children)})` : nodeId)).join(' ')
  return new TopicTree(data.stateData, data.getIn('id')).rowsOf(data.getIn('orderChildren')).map(write)
}

/** Has branches on both sides that were added and moved since the map was opened. */
function editedMap(type: MindType) {
  const record = topicCreator(type)
  const names = ['one', 'two', 'three', 'four']
  // Known ids replace the created ones, so that the edits below and the folds can name their
  // nodes.
  record.children.forEach((node: TopicNode, index: number) => (node.nodeId = names[index]))
  record.children[0].children = ['a', 'b', 'c'].map((nodeId) => ({ ...buildTopicNode(), nodeId }))
  const map = modelOf(record)
  const { ctrlElement: topic } = map
  topic.appendNode(['two'], { type: child, targetId: topic.rootId }, { x: -200, y: 300 })
  topic.insertChild(topic.rootId, left)
  topic.appendNode(['a'], { type: afterSibling, targetId: 'c' }, { x: 0, y: 0 })
  topic.appendNode(['four'], { type: beforeSibling, targetId: 'one' }, { x: 0, y: 0 })
  return map
}

const close = (...nodeIds: string[]) => nodeIds.map((nodeId) => ({ nodeId, isOpen: false }))

for (const type of Object.values(MindType))
  for (const [what, fold] of [
    ['unfolded', () => {}],
    ['folded on one side', ({ ctrlElement: topic }) => topic.toggleExpand(topic.rootId, false, left)],
    ['folded on the other side', ({ ctrlElement: topic }) => topic.toggleExpand(topic.rootId, false, right)],
    ['folded here and there', ({ ctrlElement: topic }) => topic.nodeSwitchExpand(close('one', 'a', 'c'))],
    ['folded', ({ ctrlElement: topic }) => topic.expandAll(false)],
  ] as [string, (map: TopicModel) => void][])
    test(`a ${type} that is saved ${what} has its branches where they were each time it is opened`, () => {
      const { read, write } = openFile()
      let map = editedMap(type)
      // The sides are noted before folding, so a fold that moved a branch would fail the test too.
      const sides = sidesOf(map)
      fold(map)
      for (let time = 0; time < 3; time++) {
        // The layout is made before each save, so anything it changes in the record is saved and
        // compared as well.
        map.ctrlElement.getLayout()
        // The reopened map takes the place of the old one. Each round thus saves what the last one
        // read, and a shift that shows only after a second or third opening is caught.
        map = modelOf(read(write(map.data.toSaveInfo())).elements[0])
        expect(sidesOf(map)).toEqual(sides)
      }
    })
