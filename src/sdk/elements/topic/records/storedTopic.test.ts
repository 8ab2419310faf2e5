/*
 * Sends mind maps through XML, records and the model to pin down what a saved file must keep.
 * `openFile` supplies `read` and `write`, and `modelOf` stands between them, so a round trip is
 * read, model, `toSaveInfo`, write. The later tests start from hand-written XML with repeated ids,
 * unknown tags or conflicting styles. Those that edit also go through `applyChanges`, which needs
 * the form written before the edit and the one after it. Boxes are recognised by their `nodeLink`,
 * since ids may be shared in the file.
 */
import { expect, test } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { applyChanges } from '../../../package/stored-form/applyChanges'
import { toJsonx } from '../../../package/xml/toJsonx'
import { toXml } from '../../../package/xml/toXml'
import type { StoredNode } from '../../../save-info/unknownFields'
import { buildRelationNode, buildSummaryNode, buildTopicNode, topicCreator } from '../create/topicCreator'
import { openFile } from '../testing/openFile'
import { TopicModel } from '../TopicModel'
import { MindType } from './topicRecords'

/** Without fields that say nothing. */
const solid = (record: SaveRecord) => JSON.parse(JSON.stringify(record)) as SaveRecord

const modelOf = (initData: SaveRecord) => new TopicModel({ id: 'map', initData })

test('a map with everything in it comes back from the file as it was', () => {
  const { read, write } = openFile()
  // The new map brings four branches with it, which the expected `children` below rely on: `first`
  // spelled out, then the indices 1 to 3.
  const map = topicCreator(MindType.BrainMap)
  const [first, second] = map.children
  const picture = {
    _type: 'Picture',
    id: 'p1',
    width: 10,
    height: 10,
    displayRegion: { _type: 'Rectangle', left: 1, top: 2, width: 3, height: 4 },
  }
  const leaf = { ...buildTopicNode(), nodeLink: 'https://a.example', erasable: true, expanded: false }
  Object.assign(first, { contents: [picture], children: [leaf] })
  // Gives the points (0, 0), (10, 2.5), (20, 5) and (30, 7.5), so fractions have to survive the
  // file too.
  const line = [0, 10, 20, 30].map((x) => ({ x, y: x / 4 }))
  Object.assign(map, {
    contents: [picture],
    summarizeNodes: [buildSummaryNode([first.nodeId, second.nodeId], map.skin)],
    relationNodes: [buildRelationNode(line, [map.relationalId, leaf.nodeId])],
  })
  // The first trip turns the built map into a record as reading gives it. The second trip starts
  // from that record, so the two compared results have both been read from XML.
  const [record] = read(write(modelOf(map).data.toSaveInfo())).elements
  const again = read(write(modelOf(record).data.toSaveInfo())).elements[0]
  expect(solid(again)).toEqual(solid(record))

  // Two equal trips could still have lost the same thing, so the content is checked against the
  // built map as well. `toMatchObject` lets further fields pass, but the arrays must have the same
  // length.
  expect(record).toMatchObject({
    type: 'MindMap',
    branchType: 'Ellipse',
    title: { text: '中心主题' },
    skin: { _type: 'Skin', skinType: 'BlueSkin', firstLevelNodeStroke: { color: 'rgb(149, 170, 216)' } },
    skinInfo: { _type: 'SkinInfo', treeFill: { color: 'rgb(177, 206, 255)' } },
    contents: [{ displayRegion: picture.displayRegion }],
    children: [
      {
        nodeId: first.nodeId,
        location: { x: 90, y: -100 },
        contents: [{ id: 'p1', displayRegion: picture.displayRegion }],
        children: [{ nodeLink: 'https://a.example', erasable: true, expanded: false, title: { text: '分支主题' } }],
      },
      ...[1, 2, 3].map((index) => ({ nodeId: map.children[index].nodeId, expanded: true, contentWidth: 141 })),
    ],
    summarizeNodes: [
      {
        title: { text: '总结' },
        nodeStyleInfo: { _type: 'NodeStyle' },
        children: [first, second].map(({ nodeId }) => ({ nodeId })),
      },
    ],
    relationNodes: [
      {
        relationBranch: { points: line },
        relationals: [map.relationalId, leaf.nodeId],
        nodeSaveInfo: { _type: 'NodeSaveInfo' },
      },
    ],
  })
})

/**
 * The file puts alpha first: `#ff0000ff` is alpha ff, red 00, green 00, blue ff, which is read as
 * `rgb(0, 0, 255)`.
 */
const blue = '<ColorBrush>#ff0000ff</ColorBrush>'
const red = '<ColorBrush>#ffff0000</ColorBrush>'
const skin = (kind: string, fill: string) =>
  `<${kind}><TreeFill>${fill}</TreeFill><SkinType>RedSkin</SkinType></${kind}>`

test('what newer programs add stays in the file, on the map and on its nodes', () => {
  const { read, write } = openFile()
  const node = '<Node><NodeId>n1</NodeId><Expanded>True</Expanded><New>kept too</New></Node>'
  const stored = `<Topic><Id>t1</Id>${skin('Skin', red)}<Expanded>True</Expanded><New>kept</New><Children>${node}</Children></Topic>`
  // The unknown `New` tags have to pass through the record and the model, not just the parser, to
  // get here. `HasMask` is missing in the input and is written all the same.
  const written = write(modelOf(read(stored).elements[0]).data.toSaveInfo())
  expect(written).toContain('<Expanded>True</Expanded>')
  expect(written).toContain('<New>kept</New>')
  expect(written).toContain('<New>kept too</New>')
  expect(written).toContain('<HasMask>False</HasMask>')
})

test('boxes that share an id, or have none, are told apart, and what names them finds each', () => {
  const { read, write } = openFile()
  const node = (id: string, more = '') => `<Node><NodeId>${id}</NodeId>${more}</Node>`
  const named = (id: string, text: string, more = '') => node(id, `<NodeLink>${text}</NodeLink>${more}`)
  // The ids clash on purpose: `a` names two branches and the summary, `b` a branch and the
  // relation's label, and `t1` a branch and the root.
  const branches = [
    named('a', 'spring', `<Children>${named('', 'rain')}${named('', 'wind')}</Children>`),
    named('b', 'summer'),
    named('a', 'autumn'),
    named('t1', 'winter'),
  ]
  const summaries = named('a', 'all', `<Children>${node('a')}${node('b')}${node('a')}</Children>`)
  // A relation line is a cubic curve and takes four points; where they lie doesn't matter here.
  const points = '<Points>' + '<Point>1,2</Point>'.repeat(4) + '</Points>'
  const line = `<NodeSaveInfo>${named('b', 'line')}</NodeSaveInfo><RelationBranch>${points}</RelationBranch>
    <Relationals><Item>t1</Item><Item>a</Item></Relationals>`
  let xml = `<Topic><Id>t1</Id><RelationalId>t1</RelationalId>${skin('Skin', red)}<Children>${branches.join('')}</Children>
    <SummarizeNodes>${summaries}</SummarizeNodes><RelationNodes><RelationNode>${line}</RelationNode></RelationNodes></Topic>`
  // The second round reads what the first has written, so telling the boxes apart must also hold
  // for a file that was saved that way.
  for (let time = 0; time < 2; time++) {
    const { data, ctrlElement: topic } = modelOf(read(xml).elements[0])
    const linkOf = (nodeId: string) => topic.getBox(nodeId)?.nodeLink
    const tree = data.getIn('orderChildren')
    const [summary] = data.getIn('summarizeNodes')
    const [relation] = data.getIn('relationNodes')
    const ids = [...tree, ...tree[0].children, summary, relation.nodeSaveInfo].map(({ nodeId }) => nodeId)
    // If two boxes still shared an id, `getBox` would give one of them for both, and a link would
    // turn up twice while another is missing.
    expect(ids.map(linkOf)).toEqual(['spring', 'summer', 'autumn', 'winter', 'rain', 'wind', 'all', 'line'])
    // The summary's references are a, b, a. The repeated `a` has to mean the next branch with that
    // id, so they lead to spring, summer and autumn and not to spring twice.
    expect(summary.children.map(({ nodeId }) => linkOf(nodeId))).toEqual(['spring', 'summer', 'autumn'])
    // `t1` is also the map's `relationalId`. It must come out unchanged although a branch in the
    // file bears the same id.
    expect(relation.relationals).toEqual(['t1', 'a'])
    xml = write(data.toSaveInfo())
  }
})

for (const id of ['', 'a']) {
  const branch = (link: string, y: number) =>
    `<Node><NodeId>${id}</NodeId><NodeLink>${link}</NodeLink><Expanded>True</Expanded><Location>90,${y}</Location></Node>`
  // The heights 50, 90 and 10 run in another order than the branches in the file, so matching them
  // from top to bottom would pick the wrong one.
  const branches = branch('spring', 50) + branch('summer', 90) + branch('autumn', 10)
  const stored = `<Topic><Id>t1</Id>${skin('Skin', red)}<Children>${branches}</Children></Topic>`

  /** The stored map, opened to be edited. `save` gives its new form. */
  const openStored = () => {
    const { read, write } = openFile()
    const open = (xml: string) => modelOf(read(xml).elements[0])
    const formOf = (xml: string) => toJsonx(xml) as StoredNode
    const { data, ctrlElement: topic } = open(stored)
    // Has to be taken before any edit. What reading and writing alone change is then in `before`
    // and `after` alike and doesn't count as an edit.
    const before = formOf(write(data.toSaveInfo()))
    // Looks in the current data by link, so ask before changing that link: once autumn has become
    // winter, `idOf('autumn')` throws.
    const idOf = (link: string) => data.getIn('orderChildren').find(({ nodeLink }) => nodeLink === link)!.nodeId
    const save = () => applyChanges({ stored: formOf(stored), before, after: formOf(write(data.toSaveInfo())) })
    return { topic, idOf, save, open }
  }

  test(`an edit changes the right one of several branches with the id "${id}" in the file`, () => {
    const { topic, idOf, save } = openStored()
    topic.updateNodeInfo(idOf('autumn'), { nodeLink: 'winter' })
    const { Children } = save().Topic as { Children: { Node: StoredNode }[] }
    // The saved branches keep their place and the id that they share in the file, whatever ids the
    // model used to tell them apart. Only the third link differs.
    expect(Children.map(({ Node }) => Node)).toMatchObject(
      ['spring', 'summer', 'winter'].map((NodeLink) => ({ NodeId: id, NodeLink })),
    )
  })

  test(`summaries and lines stay with their branch when another one with the id "${id}" is deleted`, () => {
    const { topic, idOf, save, open } = openStored()
    // The summary is made from the selection, so summer must be selected before `addSummary`, and
    // spring before `deleteNode`.
    topic.setSelectNodes([idOf('summer')])
    topic.addSummary()
    topic.createRelationNodeByTwoNode([idOf('autumn'), idOf('summer')])
    topic.setSelectNodes([idOf('spring')])
    topic.deleteNode()
    // With spring gone, the places of the others among equal ids move up by one. Opening the saved
    // form again shows whether the references moved along.
    const { data, ctrlElement: again } = open(toXml(save()))
    const linksOf = (nodeIds: string[]) => nodeIds.map((nodeId) => again.getBox(nodeId)?.nodeLink)
    expect(linksOf(data.getIn('summarizeNodes')[0].children.map(({ nodeId }) => nodeId))).toEqual(['summer'])
    expect(linksOf(data.getIn('relationNodes')[0].relationals)).toEqual(['autumn', 'summer'])
  })
}

test('of two skins and two colours the file says which one counts', () => {
  const { read } = openFile()
  // The map and its child get the same pair of styles, but the map takes red from `NodeStyleInfo`
  // and the child blue from `NodeStyle`. For the skins, `SkinInfo` wins over `Skin`.
  const styles = `<NodeStyle><Fill>${blue}</Fill></NodeStyle><NodeStyleInfo><Fill>${red}</Fill></NodeStyleInfo>`
  // `wide` is no number, so the width falls back to 100, and `Other` is no node, so it doesn't
  // become a child.
  const children = `<Children><Node>${styles}<ContentWidth>wide</ContentWidth></Node><Other></Other></Children>`
  const [map] = read(`<Topic>${skin('Skin', red)}${skin('SkinInfo', blue)}${styles}${children}</Topic>`).elements
  const isBlue = { color: 'rgb(0, 0, 255)' }
  expect(map).toMatchObject({
    skin: { treeFill: isBlue },
    skinInfo: { treeFill: isBlue },
    nodeStyleInfo: { fill: { color: 'rgb(255, 0, 0)' } },
    children: [{ nodeStyleInfo: { _type: 'NodeStyleInfo', fill: isBlue }, contentWidth: 100, title: null }],
  })
  expect(map.children).toHaveLength(1)
  // A topic with nothing but an id has no skin. It isn't opened as an element but kept whole among
  // the unknown ones.
  expect(read('<Topic><Id>t1</Id></Topic>')).toMatchObject({ elements: [], unknownElements: [{ Topic: { Id: 't1' } }] })
})
