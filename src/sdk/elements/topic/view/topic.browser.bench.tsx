/*
 * Measures two costs of a big mind map: drawing it, and typing a character into one of its nodes.
 * Both build the same map with `bigMap`. The typing figure is reported beside a floor, the cost of
 * the same key in a plain text, so that what the map adds can be told apart.
 */
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../../tools/benchmark'
import { ElementWrapper } from '../../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { drawingCost } from '../../../testing/drawingCost'
import { costUntilFrame } from '../../../testing/frameCost'
import { testKernel } from '../../../testing/testKernel'
import { editPlainText } from '../../../text-engine/testing/benchmarkTexts'
import { press } from '../../../text-engine/testing/editorFixture'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { buildTopicNode, topicCreator } from '../create/topicCreator'
import { MindType, type TopicNode } from '../records/topicRecords'
import { bushyBranches } from '../testing/nodeOf'
import { TopicComponent } from '../TopicComponent'
import type { TopicModel } from '../TopicModel'

const NODES = 200

/** With the texts of new nodes, and the sizes that these have on the page. */
function bigMap() {
  const { addElement } = testKernel({ components: [TopicComponent], config: { editMode: 'edit' } })
  // Keeps the shape of the tree and the location of each node, but replaces everything else by
  // what a newly created node has.
  const withText = (node: TopicNode): TopicNode => ({
    ...buildTopicNode(node.location),
    children: node.children.map(withText),
  })
  const children = bushyBranches(NODES).map(withText)
  const { id, ctrlElement: topic } = addElement({
    ...topicCreator(MindType.BrainMap),
    children,
  }) as unknown as TopicModel
  return { id, topic }
}

test('a map of 200 nodes is drawn', async (context) => {
  report(context, { name: '200 nodes, until they are drawn', ...(await drawingCost([bigMap().id])), unit: 'ms' })
})

test('a character is typed into a node of such a map', async (context) => {
  const plain = editPlainText('a character')
  // Measured before the map exists, and the plain text is removed afterwards, so neither takes
  // part in the other's figure.
  const floor = await costUntilFrame(20, () => press('x'))
  plain.remove()
  const { id, topic } = bigMap()
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  flushSync(() => root.render(<ElementContainer id={id} innerHOC={ElementWrapper} />))
  // The nodes are laid out once their texts have been measured.
  await expect.poll(() => topic.getLayout().nodeList.length).toBeGreaterThan(100)
  // Index 100 exists only because the poll above waited for more than 100 nodes.
  const editor = textEditorManager.getTextEditor(topic.textEditorIdOf(topic.getLayout().nodeList[100].nodeId))!
  editor.IsEditable = true
  const figure = await costUntilFrame(20, () => press('x'))
  // Shows that the keys reached this editor; otherwise the figure would time presses that change
  // nothing.
  expect(editor.Text).toContain('xxx')
  root.unmount()
  page.remove()
  report(context, { name: 'a key in a node, until it is drawn', figure, floor, unit: 'ms' })
})
