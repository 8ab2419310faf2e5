import { range } from 'lodash-es'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { drawingCost } from '../../testing/drawingCost'
import { costUntilFrame } from '../../testing/frameCost'
import { testKernel } from '../../testing/testKernel'
import { editPlainText } from '../../text-engine/testing/benchmarkTexts'
import { press } from '../../text-engine/testing/editorFixture'
import { TableComponent } from './TableComponent'
import { tableOf } from './testing/tableOf'

const LINES = range(20)

function addTable() {
  const { addElement } = testKernel({ components: [TableComponent] })
  return addElement(tableOf(LINES.map((row) => LINES.map((column) => `${row}·${column}`)))).id
}

test('a table of 20 x 20 cells with text is drawn', async (context) => {
  report(context, { name: '20 x 20 cells, until they are drawn', ...(await drawingCost([addTable()])), unit: 'ms' })
})

test('a character is typed into a cell of such a table', async (context) => {
  const plain = editPlainText('a character')
  const floor = await costUntilFrame(20, () => press('x'))
  plain.remove()
  const id = addTable()
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  flushSync(() => root.render(<ElementContainer id={id} innerHOC={ElementWrapper} />))
  const editor = textEditorManager.getTextEditor(textEditorManager.getTextEditorIds()[210])!
  editor.IsEditable = true
  const figure = await costUntilFrame(20, () => press('x'))
  expect(editor.Text).toContain('xxx')
  root.unmount()
  page.remove()
  report(context, { name: 'a key in a cell, until it is drawn', figure, floor, unit: 'ms' })
})
