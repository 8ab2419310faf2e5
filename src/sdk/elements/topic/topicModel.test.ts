/*
 * Pins down what a map's record becomes on its way through the model: the first layout of a new
 * map, the save file, the data of a copy and the data of a paste. The model is fed by hand, since
 * no view draws here: what a drawn map would know of places and sizes is written into its data
 * first. Each test opens a kernel before it makes a model.
 */
import { expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IElementService } from '../../kernel/ids/IElementService'
import { IModelService } from '../../kernel/ids/IModelService'
import { testKernel } from '../../testing/testKernel'
import { AudioComponent } from '../audio/AudioComponent'
import { buildSummaryNode, topicCreator } from './create/topicCreator'
import { buildTopicLayout } from './layout/buildTopicLayout'
import { MindType, type TopicNode } from './records/topicRecords'
import { nodeOf } from './testing/nodeOf'
import { TopicComponent } from './TopicComponent'
import { TopicModel } from './TopicModel'

const openKernel = () => testKernel({ components: [TopicComponent, AudioComponent] })

/** A map that has been drawn. */
function drawnMap(children: TopicNode[]) {
  // The numbers fit a map with one branch: the root is 185 by 63 around its centre, so it begins
  // at -92.5 and -31.5. A branch 80 wide at 152.5 ends at 232.5, and -92.5 + 325 is the same edge.
  const map = new TopicModel({ id: 'map', initData: { ...topicCreator(MindType.BrainMap), children } })
  const { nodeList } = buildTopicLayout(map)
  map.data.set('nodeIdMap', new Map(nodeList.map((node) => [node.nodeId, node])))
  map.data.set('mindInfo', { x: -92.5, y: -31.5, width: 325, height: 63 })
  return map
}

const fourPlaces = (lefts: number[], tops: number[]) => lefts.map((left, index) => ({ left, top: tops[index] }))

// Branches of the mind map stand 68 apart in one column, those of the organization 166 apart in
// one row. The fishbone has two above its spine and two below, the lower pair 40 further right.
for (const [type, places] of [
  [MindType.BrainMap, fourPlaces([152.5, 152.5, 152.5, 152.5], [-123.5, -55.5, 12.5, 80.5])],
  [MindType.Organization, fourPlaces([-319.5, -153.5, 12.5, 178.5], [91.5, 91.5, 91.5, 91.5])],
  [MindType.Fishbone, fourPlaces([197.5, 383.5, 237.5, 423.5], [-99, -99, 56, 56])],
] as const)
  test(`a new ${type} lies in the middle of the slide with its root selected, and has four branches`, () => {
    openKernel()
    const record = topicCreator(type)
    expect(record.selectNodes).toEqual([record.id])
    const { data } = new TopicModel({ id: 'map', initData: record })
    // The place is that of the root's centre, 640 and 360 on a slide of 1280 by 720. There is no
    // size before a map is drawn.
    expect(data.getSome(['x', 'y', 'width', 'height'])).toEqual({ x: 640, y: 360, width: 0, height: 0 })
    const [root, ...nodes] = buildTopicLayout({ data }).nodeList
    expect([root.contentWidth, root.contentHeight]).toEqual([185, 63])
    expect(nodes).toMatchObject(places)
  })

test('a saved map has the places and sizes on the slide, but hidden branches stay as they were', () => {
  openKernel()
  const hidden = nodeOf('hidden', { x: 7, isHidden: true })
  const { data } = drawnMap([nodeOf('shown', { children: [hidden] })])
  // Both nodes have a measured size, but only the shown one may take it into the file.
  data.set('textSizeMap', { shown: { width: 70, height: 30 }, hidden: { width: 1, height: 1 } })
  const saved = data.toSaveInfo()
  expect(saved).toMatchObject({ width: 325, height: 63, hasMask: false })
  const [shown] = saved.children
  expect(shown).toMatchObject({ location: { x: 152.5, y: -20 }, contentWidth: 70, actualContentHeight: 30 })
  expect(shown.children).toEqual([hidden])

  // A copy keeps the 80 of the record where the file has the measured 70.
  expect(data.getCopyData()).toMatchObject({ mindInfo: { x: -92.5 }, children: [{ contentWidth: 80 }] })
  // Saving must not write the new places back into the model.
  expect(data.get('orderChildren')[0].location).toMatchObject({ x: 1 })
})

test('branches that were sorted and then hidden keep their new order', () => {
  openKernel()
  const hidden = (nodeId: string, y: number) => nodeOf(nodeId, { y, isHidden: true })
  // The old heights say a, b, c. Sorting by them on opening would undo the new order b, c, a.
  const { data } = drawnMap([nodeOf('shown', { children: [hidden('a', 10), hidden('b', 50), hidden('c', 90)] })])
  const [shown] = data.get('orderChildren')
  const [a, b, c] = shown.children
  data.set('orderChildren', [{ ...shown, children: [b, c, a] }])
  const { children } = new TopicModel({ id: 'again', initData: data.toSaveInfo() }).data.get('orderChildren')[0]
  expect(children.map(({ nodeId }) => nodeId)).toEqual(['b', 'c', 'a'])
})

test('media take their marked moments into the file, and a pasted map has media of its own', async () => {
  const { get } = openKernel()
  const sound = (id: string) => ({ _type: 'Audio', id, width: 10, height: 10 })
  const points = [{ _type: 'TimeSpan', ticks: 5 }]
  // Only this sound has a model, and its moments are missing in the node, so the copy must fetch
  // them from the model.
  get(IModelService).createModelByData('s1', { ...sound('s1'), playPoints: points })
  const child = { ...nodeOf('child'), contents: [sound('s2')] }
  const map = drawnMap([{ ...nodeOf('node', { children: [child] }), contents: [sound('s1')] }])
  map.data.set('summarizeNodes', [{ ...buildSummaryNode(['node'], map.data.get('skin')), contents: [sound('s3')] }])
  const copy = map.data.getCopyData()
  expect(copy.children[0].contents[0].playPoints).toEqual(points)

  // Pasting gets a clone, so that ids changed in place could not change `copy`, which is compared
  // below.
  const pasted = await get(IElementService).getElementPastedData(structuredClone(copy))
  const idsOf = ({ children, summarizeNodes }: SaveRecord) =>
    [children[0], children[0].children[0], summarizeNodes[0]].map(({ nodeId, contents }) => [nodeId, contents[0].id])
  const [before, after] = [idsOf(copy), idsOf(pasted)]
  expect(after.map(([nodeId]) => nodeId)).toEqual(before.map(([nodeId]) => nodeId))
  // Pairs are compared by position: node, its child, summary. Any sound that kept its id would be
  // left in the list.
  expect(after.filter(([, id], index) => id === before[index][1])).toEqual([])
  expect([pasted.id === copy.id, pasted.relationalId]).toEqual([false, copy.relationalId])
})
