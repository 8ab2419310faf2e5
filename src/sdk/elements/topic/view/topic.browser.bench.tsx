import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../../tools/benchmark'
import { ElementWrapper } from '../../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { updateBatcher } from '../../../kernel/container/updateBatcher'
import { testKernel } from '../../../testing/testKernel'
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
  const withText = (node: TopicNode): TopicNode => ({
    ...buildTopicNode(node.location),
    children: node.children.map(withText),
  })
  const children = bushyBranches(NODES).map(withText)
  const { id, ctrlElement: topic } = addElement({
    ...topicCreator(MindType.BrainMap),
    children,
  }) as unknown as TopicModel
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  return {
    topic,
    draw() {
      flushSync(() => root.render(<ElementContainer id={id} innerHOC={ElementWrapper} />))
      takeLayoutIn(page)
    },
    page,
    close() {
      root.unmount()
      page.remove()
    },
  }
}

const takeLayoutIn = (page: HTMLElement) =>
  expect(page.querySelector<HTMLElement>('.topic-node')!.offsetWidth).toBeGreaterThan(0)

/** Boxes are measured between the layout of the page and its paint. */
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

test('a map of 200 nodes is drawn', async (context) => {
  const times: number[] = []
  for (let run = 0; run < 11; run++) {
    const map = bigMap()
    const start = performance.now()
    map.draw()
    times.push(performance.now() - start)
    map.close()
  }
  report(context, { name: 'drawing 200 nodes', figure: times.toSorted((a, b) => a - b)[5], floor: 150, unit: 'ms' })
})

test('a character is typed into a node of such a map', async (context) => {
  const map = bigMap()
  map.draw()
  await nextFrame()
  const nodeId = map.topic.getLayout().nodeList[100].nodeId
  const editor = textEditorManager.getTextEditor(map.topic.textEditorIdOf(nodeId))!
  editor.IsEditable = true
  const figure = await medianMs(20, () => {
    editor.DocumentManager.EditChar('x')
    flushSync(() => updateBatcher.release())
    const { offsetWidth: width, offsetHeight: height } = map.page.querySelector<HTMLElement>(`[data-id="${nodeId}"]`)!
    map.topic.setNodeSizes(new Map([[nodeId, { width, height }]]))
    flushSync(() => updateBatcher.release())
    takeLayoutIn(map.page)
  })
  map.close()
  report(context, { name: 'a character in a node', figure, floor: 1000 / 60, unit: 'ms' })
})
