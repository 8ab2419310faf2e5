/*
 * Checks the editing of mind maps from the controller down to the stored state. A case writes its
 * map as a short string, opens it in a test kernel, calls the controller as keys, menus or hosts
 * would, and reads the tree back as a string of the same form. Ids in the string are the node ids,
 * and a leading "-" puts a node on the start side. Many cases end with expectOneStep, which checks
 * that the edit can be undone and redone as a single step.
 */
import { expect, test } from 'vitest'
import { recordStep } from '../../../editing/history/recordStep'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ICommandService } from '../../../kernel/ids/ICommandService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { IHyperlinkService } from '../../../kernel/ids/IHyperlinkService'
import { IModelService } from '../../../kernel/ids/IModelService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { testKernel } from '../../../testing/testKernel'
import { PictureComponent } from '../../picture/PictureComponent'
import { buildRelationNode, buildSummaryNode, topicCreator } from '../create/topicCreator'
import { ExpandBehavior, MindType, NodeDirection, NodeDropType, type TopicNode } from '../records/topicRecords'
import { topicSkinPresets } from '../skins/topicSkinPresets'
import { nodeOf } from '../testing/nodeOf'
import { TopicComponent } from '../TopicComponent'
import type { TopicController } from '../TopicController'
import type { TopicModel } from '../TopicModel'

const { BrainMap, Organization, Fishbone } = MindType
const { left, right, top, bottom } = NodeDirection
const { child, beforeSibling, afterSibling } = NodeDropType
const origin = { x: 0, y: 0 }

/** "a(b c) d": nodes by their ids, those below in brackets. */
function parseTree(text: string, x = 1): TopicNode[] {
  // A stack of child lists, the open one last. "(" opens the children of the node read just
  // before, so it must follow a node, and ")" goes back up. In "a(b c) d", a lands in the outer
  // list, b and c in its children, and d in the outer list again.
  const lists: TopicNode[][] = [[]]
  for (const token of text.match(/[()]|[^\s()]+/g) ?? []) {
    if (token === '(') lists.push(lists.at(-1)!.at(-1)!.children)
    else if (token === ')') lists.pop()
    else lists.at(-1)!.push(nodeOf(token, { x: token.startsWith('-') ? -1 : x, y: token.startsWith('-') ? -1 : 1 }))
  }
  return lists[0]
}

interface MapFields {
  type?: MindType
  tree?: string
  summaries?: string[][]
  /** From node to node. "root" is the root. */
  relations?: string[][]
  selected?: string[]
  /**
   * Laid over the record last, so these win over what the other fields give.
   */
  fields?: SaveRecord
  editMode?: 'edit' | 'play'
}

/** A selected map whose root is "root". New nodes are shown as "+". */
function openMap({ type = BrainMap, tree = '', editMode = 'edit', ...fields }: MapFields = {}) {
  const kernel = testKernel({ components: [TopicComponent, PictureComponent], config: { editMode } })
  const { summaries = [], relations = [], selected = ['root'] } = fields
  const record = topicCreator(type)
  // Ids written in the tree text are shown as they are. All others, such as the uuid of a node
  // that an edit adds, appear as "+", so expected trees needn't know them.
  const known = new Set(['root', ...(tree.match(/[^\s()]+/g) ?? [])])
  const points = [0, 10, 20, 30].map((x) => ({ x, y: 0 }))
  // The root's two ids differ on purpose here: selections and calls name it "root", while relation
  // lines store "old root". Code that mixes them up can't find the end of a line.
  const topic = kernel.addElement({
    ...record,
    id: 'root',
    relationalId: 'old root',
    children: parseTree(tree),
    summarizeNodes: summaries.map((ids) => buildSummaryNode(ids, record.skin)),
    relationNodes: relations.map((ids) =>
      buildRelationNode(
        points,
        ids.map((id) => (id === 'root' ? 'old root' : id)),
      ),
    ),
    selectNodes: selected,
    ...fields.fields,
  }) as unknown as TopicModel
  kernel.get(ISelectionService).setSelectedElementIds([topic.id])
  const { data, ctrlElement } = topic
  const nameOf = (nodeId: string) => (known.has(nodeId) ? nodeId : '+')
  const treeText = (nodes: TopicNode[]): string =>
    nodes
      .map((node) => nameOf(node.nodeId) + (node.children.length > 0 ? `(${treeText(node.children)})` : ''))
      .join(' ')
  const history = kernel.get(IHistoryService)
  return {
    kernel,
    history,
    data,
    topic: ctrlElement,
    // These are functions, so that each call reads the state as it is then, also after an undo.
    tree: () => treeText(data.getIn('orderChildren')),
    summaries: () => data.getIn('summarizeNodes').map(({ children }) => children.map(({ nodeId }) => nameOf(nodeId))),
    // Raw ids, without nameOf: the root shows up as "old root".
    relations: () => data.getIn('relationNodes').map(({ relationals }) => relationals),
    selected: () => data.getIn('selectNodes').map(nameOf),
    /** Undoes and redoes the one step there must be; what was redone is what was there. */
    expectOneStep(before: unknown, read: () => unknown) {
      // The edit has already happened, so the caller must hand in the state before it. The undo
      // stack must hold exactly one step, and the map is left as it was after the edit, so a test
      // can go on from there.
      const after = read()
      expect(history.getUndoStackLength()).toBe(1)
      history.undo()
      expect(read()).toEqual(before)
      history.redo()
      expect(read()).toEqual(after)
    },
  }
}

const tabOn = (topic: TopicController) => topic.shortKey('Tab')
const enterOn = (topic: TopicController) => topic.shortKey('Enter')

// Each row holds a name, extra fields, the selected node, the action and the tree expected from
// "-d a b(c)". The same direction means different things by layout: below a node is a child in a
// chart, and the right of it a sibling. In the fishbone row the upper side has only -d and the
// lower one a and b, so the new bone joins -d.
for (const [what, fields, selected, insert, tree] of [
  ['Enter adds a sibling', {}, 'a', enterOn, '-d a + b(c)'],
  ['Enter on the root adds a branch', {}, 'root', enterOn, '-d a b(c) +'],
  ['Tab adds a child', {}, 'b', tabOn, '-d a b(c +)'],
  ['at the outer edge of a left branch: a child', {}, '-d', (it) => it.insertNode('-d', left), '-d(+) a b(c)'],
  ['at its inner edge: a parent', {}, '-d', (it) => it.insertNode('-d', right), '+(-d) a b(c)'],
  ['above: a sibling before', {}, 'b', (it) => it.insertNode('b', top), '-d a + b(c)'],
  ['a chart grows down', { type: Organization }, 'b', (it) => it.insertNode('b', bottom), '-d a b(c +)'],
  ['a chart: at the right', { type: Organization }, 'b', (it) => it.insertNode('b', right), '-d a b(c) +'],
  ['a chart: above', { type: Organization }, 'c', (it) => it.insertNode('c', top), '-d a b(+(c))'],
  ['a fishbone: on the side with fewer bones', { type: Fishbone }, 'root', tabOn, '-d + a b(c)'],
  ['a fishbone: along a bone', { type: Fishbone }, 'b', tabOn, '-d a b(c +)'],
] as [string, MapFields, string, (topic: TopicController) => void, string][])
  test(`a new node: ${what}`, () => {
    const map = openMap({ tree: '-d a b(c)', selected: [selected], ...fields })
    insert(map.topic)
    expect(map.tree()).toBe(tree)
    expect(map.selected()).toEqual(['+'])
    // Undo has to bring back the old selection together with the tree.
    map.expectOneStep(['-d a b(c)', [selected]], () => [map.tree(), map.selected()])
  })

// Deleting b takes c with it. The summary of a and b shrinks to a, and that of c goes, having
// nothing left to cover. The line from c to d goes too, while the one that ends freely at d stays.
// The root can't be deleted this way and remains selected.
test('Delete takes the selected nodes with their branches, and what hangs on them', () => {
  const map = openMap({
    tree: 'a b(c) d',
    summaries: [['a', 'b'], ['c']],
    relations: [['root', 'a'], ['c', 'd'], ['d']],
    selected: ['root', 'b'],
  })
  const read = () => [map.tree(), map.summaries(), map.relations(), map.selected()]
  const before = read()
  // With the root selected the answer is true and the map itself changes nothing.
  expect(map.topic.onDeleteElement()).toBe(true)
  expect(read()).toEqual(before)
  map.topic.deleteNode()
  expect(read()).toEqual(['a d', [['a']], [['old root', 'a'], ['d']], ['root']])
  map.expectOneStep(before, read)

  // The delete command asks the map first, and then leaves it on the slide.
  map.topic.setSelectNodes(['a'])
  // With only a node selected the answer is false, and the call has deleted that node already.
  expect(map.topic.onDeleteElement()).toBe(false)
  expect(map.tree()).toBe('d')
  expect(openMap({ tree: 'a', selected: ['a'], editMode: 'play' }).topic.getWidgetBehavior().ctrlDelete).toBe(false)
})

// A row without a tree is a drop that must change nothing and leave no undo step. Dropped nodes
// land in the order of the tree, not of the ids: d and a arrive before c as "a d". With b and d
// together only b is moved, since d lies below it and comes along.
for (const [what, fields, ids, drop, tree] of [
  ['as the last child', {}, ['a'], { type: child, targetId: 'b' }, '-e b(c d a)'],
  ['before a sibling', {}, ['d', 'a'], { type: beforeSibling, targetId: 'c' }, '-e b(a d c)'],
  ['with a node below it, which stays there', {}, ['b', 'd'], { type: afterSibling, targetId: '-e' }, '-e b(c d) a'],
  ['into its own branch: nowhere', {}, ['b'], { type: child, targetId: 'c' }, undefined],
  ['onto its parent in a chart: nowhere', { type: Organization }, ['c'], { type: child, targetId: 'b' }, undefined],
] as const)
  test(`nodes are dropped ${what}`, () => {
    const map = openMap({ tree: '-e a b(c d)', ...fields })
    // The spread makes a plain array of the readonly tuple that `as const` gives.
    map.topic.appendNode([...ids], drop, { x: 0, y: 0 })
    expect(map.tree()).toBe(tree ?? '-e a b(c d)')
    if (tree) map.expectOneStep('-e a b(c d)', map.tree)
    else expect(map.history.getUndoStackLength()).toBe(0)
  })

test('a node dropped left of the root grows there, and one dropped beside another on the side of that', () => {
  const { topic, data } = openMap({ tree: '-a b c' })
  // Writes each first-level node with "<" when its x is negative and ">" otherwise.
  const sides = () =>
    data.getIn('orderChildren').map(({ nodeId, location }) => `${nodeId}${location!.x < 0 ? '<' : '>'}`)
  // On the root the drop point decides the side: x is -300, so b goes left, and last in the list.
  topic.appendNode(['b'], { type: child, targetId: 'root' }, { x: -300, y: 10 })
  expect(sides()).toEqual(['-a<', 'c>', 'b<'])
  // Beside a sibling the point doesn't count: -a takes over the right side from c.
  topic.appendNode(['-a'], { type: afterSibling, targetId: 'c' }, { x: 0, y: 0 })
  expect(sides()).toEqual(['c>', '-a>', 'b<'])
})

// Each row edits a map whose summary covers a and b, with a selected, and tells which nodes it
// covers afterwards. A new node is taken in only when it lands between covered ones: after a it
// gives "a + b", after b it stays outside. Moving one covered node away shrinks the summary;
// moving both together carries it along.
for (const [what, edit, summaries] of [
  ['takes in a node that comes between its nodes', (topic) => topic.insertAfter('a'), [['a', '+', 'b']]],
  ['leaves out one that comes beside them', (topic) => topic.insertAfter('b'), [['a', 'b']]],
  ['covers the new parent of a node', (topic) => topic.insertParent('b'), [['a', '+']]],
  ['stays when its nodes change places', (topic) => topic.toolMoveNode(false), [['b', 'a']]],
  [
    'lets go of a node that leaves',
    (topic) => topic.appendNode(['a'], { type: child, targetId: 'd' }, origin),
    [['b']],
  ],
  [
    'moves with all its nodes',
    (topic) => topic.appendNode(['a', 'b'], { type: child, targetId: 'd' }, origin),
    [['a', 'b']],
  ],
] as [string, (topic: TopicController) => void, string[][]][])
  test(`a summary ${what}`, () => {
    const map = openMap({ tree: 'a b c d', summaries: [['a', 'b']], selected: ['a'] })
    edit(map.topic)
    expect(map.summaries()).toEqual(summaries)
    map.expectOneStep([['a', 'b']], map.summaries)
  })

test('selected siblings get a summary for each run, but never a second one', () => {
  // -x is on the other side of the root and c isn't selected, so the runs are -x, then a and b,
  // then d. The selected e lies below d and gets no summary of its own. The order of the selection
  // plays no part.
  const map = openMap({ tree: '-x a b c d(e)', selected: ['d', '-x', 'e', 'b', 'a'] })
  const { topic } = map
  topic.addSummary()
  expect(map.summaries()).toEqual([['-x'], ['a', 'b'], ['d']])
  // The new summaries are selected in place of the nodes, so the nodes have to be selected again
  // below.
  expect(topic.hasSelectedSummaryNode()).toBe(true)
  expect(topic.isCanTransformToFishBone()).toBe(false)
  topic.setSelectNodes(['a', 'b'])
  topic.addSummary()
  expect(map.summaries()).toHaveLength(3)
  // Neither the selecting nor the second addSummary, which found a and b covered already, has left
  // a step.
  map.expectOneStep([], map.summaries)
})

test('moving stops at the ends of a side, and is named as it looks', () => {
  const map = openMap({ type: Fishbone, tree: '-x -y(a b) c', selected: ['-y'] })
  // This selects the node as well: after the last call a is selected, and the click below moves
  // it.
  const titles = (selected: string) => {
    map.topic.setSelectNodes([selected])
    return map.topic.getMoveConfig().map(({ title }) => title)
  }
  // -y is the last of the upper bones, and c, though next in the list, is on the other side. So it
  // can't move on, only back before -x.
  map.topic.toolMoveNode(false)
  expect(map.tree()).toBe('-x -y(a b) c')
  map.topic.toolMoveNode(true)
  expect(map.tree()).toBe('-y(a b) -x c')
  // Bones lie along the spine and move left and right; the nodes on a bone move up and down.
  expect(titles('c')).toEqual(['左移', '右移'])
  expect(titles('a')).toEqual(['上移', '下移'])
  // Along an upper bone the first node is the lowest.
  map.topic.getMoveConfig()[0].onClick()
  expect(map.tree()).toBe('-y(b a) -x c')
})

test('branches are hidden and shown, on each side of the root by themselves', () => {
  const map = openMap({ tree: '-a b(c)' })
  // The layout lists only what is visible, with the right side before the left.
  const shown = () => map.topic.getLayout().nodeList.map(({ nodeId }) => nodeId)
  // Closes the right side only: b and its child c vanish, -a stays.
  map.topic.toggleExpand('root', false, right)
  expect(shown()).toEqual(['root', '-a'])
  map.expectOneStep(['root', 'b', 'c', '-a'], shown)
  const run = (name: string, parameters: object) =>
    map.kernel.get(ICommandService).executeCommand(name, { elementId: 'root', ...parameters })
  run('topicExpand', { expandAll: false })
  expect(shown()).toEqual(['root'])
  // Opening b shows that node alone; c below it stays hidden.
  run('topicSwitch', { nodes: [{ nodeId: 'b', isOpen: true }] })
  expect(shown()).toEqual(['root', 'b'])
})

test('a branch that closes hands its selection on to the node it hangs on', () => {
  const { topic } = openMap({ tree: 'a(b(c d)) e' })
  topic.setSelectNodes(['c', 'd', 'e'])
  topic.toggleExpand('a', false)
  // c and d both give way to a, which is listed once. e is outside the closed branch and stays
  // selected.
  expect(topic.getSelectedIds()).toEqual(['a', 'e'])
})

test('a summary or a line that a closed branch hides hands its selection on too, and stays in the map', () => {
  const map = openMap({ tree: 'a(b(c d)) e', summaries: [['c', 'd']], relations: [['e', 'c']] })
  const { topic, data } = map
  const summaryId = data.getIn('summarizeNodes')[0].nodeId
  const labelId = data.getIn('relationNodes')[0].nodeSaveInfo.nodeId
  for (const boxId of [summaryId, labelId]) {
    topic.setSelectNodes([boxId])
    // e has nothing below it, so closing it hides neither the summary nor the line that ends at e.
    topic.toggleExpand('e', false)
    expect(topic.getSelectedIds()).toEqual([boxId])
    topic.toggleExpand('a', false)
    expect(topic.getSelectedIds()).toEqual(['a'])
    // The box is hidden now. Asking for its deletion by id must leave it in the map, which the
    // last line checks for both.
    topic.setSelectNodes([boxId])
    topic.deleteNode()
    // Opens the branch again, so that the next round starts with its box visible.
    topic.toggleExpand('a', true)
  }
  expect([map.summaries(), map.relations()]).toEqual([[['c', 'd']], [['e', 'c']]])
})

test('of several selected nodes the menu and hosts give the first selected one a child, and Tab the first in the map', () => {
  const { topic, tree } = openMap({ tree: 'a b', selected: ['b', 'a'] })
  // b was selected first and gets the child, although a comes first in the tree.
  topic.toolInsertChild()
  expect(tree()).toBe('a b(+)')
  // Inserting has moved the selection to the new node, so both are selected again.
  topic.setSelectNodes(['b', 'a'])
  tabOn(topic)
  expect(tree()).toBe('a(+) b(+)')
})

test('while playing, a branch can open node by node', () => {
  const { topic, data } = openMap({
    tree: 'a(b c)',
    editMode: 'play',
    fields: { expandBehavior: ExpandBehavior.ByNode },
  })
  topic.toggleExpand('a', false)
  // Each opening sets the expanded flag of one more child: b alone after the first, b and c after
  // the second.
  const counts = [1, 2].map(() => {
    topic.toggleExpand('a', true)
    return data.getIn('orderChildren')[0].children.filter(({ expanded }) => expanded).length
  })
  expect(counts).toEqual([1, 2])
})

// All start from "-x -y a b". A brain map is read right side first, giving "a b -x -y", and a
// fishbone gets new places above and below in turn. A fishbone is read with its sides alternating,
// and a chart leaves the locations alone. Back to a brain map, each x becomes 50 and y is kept, so
// all branches grow to the right.
for (const [from, to, order, places] of [
  [BrainMap, Fishbone, 'a b -x -y', ['30,-50', '60,50', '90,-50', '120,50']],
  [Fishbone, Organization, '-x a -y b', ['-1,-1', '1,1', '-1,-1', '1,1']],
  [Organization, BrainMap, '-x -y a b', ['50,-1', '50,-1', '50,1', '50,1']],
] as const)
  test(`a ${from} becomes a ${to}`, () => {
    const map = openMap({ type: from, tree: '-x -y a b' })
    const read = () => [map.topic.getMindType(), map.data.getIn('branchType'), map.tree()]
    const before = read()
    map.topic.changeMindType(to)
    expect(read()).toEqual([to, to === Fishbone ? 'StraightLine' : 'Ellipse', order])
    expect(map.data.getIn('orderChildren').map(({ location }) => `${location!.x},${location!.y}`)).toEqual(places)
    map.expectOneStep(before, read)
  })

test('a skin paints all levels, and single nodes can differ', () => {
  const map = openMap({ tree: 'a(b)', summaries: [['a']] })
  const { data } = map
  const fills = () => {
    const [a] = data.getIn('orderChildren')
    // One box for each kind of paint: the root, a first-level node, one below it and a summary.
    // They are fetched at each call because an edit may replace them.
    const boxes = [data.stateData, a, a.children[0], data.getIn('summarizeNodes')[0]]
    return boxes.map(({ nodeStyle }) => nodeStyle?.fill?.color)
  }
  const before = fills()
  const { skin } = topicSkinPresets[5]
  map.topic.setSkin(skin)
  const { treeFill, firstLevelNodeFill, highLevelNodeFill } = skin
  expect(fills()).toEqual([treeFill, firstLevelNodeFill, highLevelNodeFill, firstLevelNodeFill])
  map.expectOneStep(before, fills)
  map.topic.setSelectNodes(['root', 'b'])
  // Only the selected root and b turn red; a and the summary keep the colours of the skin.
  map.topic.setNodeSkin('red', 'black')
  expect(fills()).toEqual(['red', firstLevelNodeFill, 'red', firstLevelNodeFill])
})

test('media, masks and links lie on the nodes', () => {
  const map = openMap({ tree: 'a', summaries: [['a']], selected: ['a'] })
  const { topic, kernel } = map
  const picture = { _type: 'Picture', id: 'p1', pictureName: 'a.png', width: 10, height: 10 }
  const contents = () => topic.getBox('a')!.contents.map(({ id }) => id)
  // The second record has nothing but a type and isn't taken in, so a holds p1 alone.
  topic.insertMedia({ modelsData: [picture, { _type: 'Picture' }] }, 'a')
  expect(contents()).toEqual(['p1'])
  expect(kernel.get(IModelService).isModelExist('p1')).toBe(true)
  map.expectOneStep([], contents)
  // An empty list takes the media off the node.
  topic.setMediaName('a', [])
  expect(contents()).toEqual([])

  topic.setSelectNodes(['root', 'a'])
  topic.toggleMask(true)
  expect(topic.selectedNodeHasMask()).toBe(true)
  // The root is a box like the others here: its mask is the erasable flag of the map itself.
  expect(map.data.getIn('erasable')).toBe(true)

  const links = kernel.get(IHyperlinkService)
  const [element] = kernel.get(ISelectionService).getSelectedElements()
  // Two nodes are selected, so there is no single node that a link could belong to.
  expect(links.canAttachHyperlink([element])).toBe(false)
  topic.setSelectNodes(['a'])
  expect(links.canAttachHyperlink([element])).toBe(true)
  links.attachHyperlink(element, links.generateHyperlink('Http', { url: 'https://a.example' }))
  expect(topic.getBox('a')!.nodeLink).toContain('a.example')
  expect(links.containHyperlink([element])).toBe(true)
  links.deleteHyperlink([element])
  expect(topic.getBox('a')!.nodeLink).toBe('')
})

function isOnEdge({ x, y, width, height }: Rect, point: Point): boolean {
  // The distances to the four sides, negative beyond a side. For a box of 100 by 50 at (0, 0) the
  // point (100, 20) gives 100, 0, 20 and 30, so the least is 0 and the point is on the edge. A
  // point 5 outside gives -5 and fails.
  const distances = [point.x - x, x + width - point.x, point.y - y, y + height - point.y]
  return Math.abs(Math.min(...distances)) < 0.001
}

test('relation lines join nodes where their boxes are, and go with them', () => {
  const map = openMap({ tree: 'a(b) c', selected: ['root', 'b'] })
  const { topic } = map
  // Joins the two selected nodes, then selects the label of the new line.
  topic.fireCreateRelationEvent()
  expect(map.relations()).toEqual([['old root', 'b']])
  expect(topic.hasSelectedRelationNode()).toBe(true)
  map.expectOneStep([], map.relations)

  // Reads the layout anew each time, and gives undefined when no line is drawn.
  const line = () => topic.getLayout().relations[0]?.curve
  const [start, , , end] = line()
  expect(isOnEdge(topic.getNodeRect('root')!, start)).toBe(true)
  expect(isOnEdge(topic.getNodeRect('b')!, end)).toBe(true)

  // The selected label is the handle of its line: updateRelationBranch takes the label's id.
  const labelId = topic.getSelectedIds()[0]
  const bent = [start, { x: 0, y: 400 }, { x: 200, y: 400 }, end]
  // Bends the line far down and moves its end from b to c. The call names the root by its element
  // id, yet the map stores "old root".
  topic.updateRelationBranch(labelId, bent, ['root', 'c'])
  expect(map.relations()).toEqual([['old root', 'c']])
  // The size of the map takes in its lines, so the bend down to y 400 makes it higher.
  expect(topic.getMindInfo().height).toBeGreaterThan(250)
  map.history.undo()
  expect(line()[3]).toEqual(end)
  // Closing a hides b, which the line ends at again after the undo, so the line isn't drawn.
  topic.toggleExpand('a', false)
  expect(line()).toBeUndefined()
})

test('a pasted map can be edited beside the one it comes from', async () => {
  const map = openMap({ tree: 'a', relations: [['root', 'a']], selected: ['a'] })
  const { kernel, data, topic } = map
  const record = await kernel.get(IElementService).getElementPastedData(data.getCopyData())
  // recordStep makes the adding an undoable step and passes on the ids of the new elements.
  const [pastedId] = recordStep(() => kernel.get(ISlideService).addElements([record]))
  const { ctrlElement: pasted } = kernel.get(IModelService).getModelSync(pastedId) as unknown as TopicModel
  // The pasted map has a new element id, but its line still finds the root by the relational id.
  expect(pasted.getLayout().relations).toHaveLength(1)
  // Both maps have a node with the id a, so the ids of text editors must also tell the maps apart.
  expect(pasted.textEditorIdOf('a')).not.toBe(topic.textEditorIdOf('a'))
  pasted.insertAfter('a')
  // The root, a and the new node in the pasted map; only the root and a in the first one.
  expect([pasted, topic].map((it) => it.getLayout().nodeList.length)).toEqual([3, 2])
  // Takes back the insertion, so that the adding of the element is the one step left to check.
  map.history.undo()
  map.expectOneStep([data.getId()], () => kernel.get(ISlideService).getElementIds())
})

test('newer data from outside replace the map, whose boxes keep their measured sizes', () => {
  const { topic, data, tree } = openMap({ tree: 'a b(c)', selected: ['a', 'c'] })
  // Stands in for measuring c on the screen; this size must outlast the new data.
  topic.setNodeSize('c', { width: 90, height: 30 })
  const record = data.toSaveInfo()
  topic.updateInitData({ ...record, width: 500, children: parseTree('b(d c)') })
  expect(tree()).toBe('b(+ c)')
  // c keeps its measured 90, while d is new and has the 80 that its record came with.
  expect([topic.getBox('c')!.contentWidth, topic.getBox('d')!.contentWidth]).toEqual([90, 80])
  // The width of 500 from outside isn't kept, and a drops out of the selection because it is gone.
  expect([data.get('width'), topic.getSelectedIds()]).toEqual([0, ['c']])
  // The file has the size of the text, once the map has been drawn.
  topic.getLayout()
  // This path leads to c, second below b: its width is 90 in the state but 80 in the saved record.
  expect(data.toSaveInfo().children[0].children[1].contentWidth).toBe(80)
})
