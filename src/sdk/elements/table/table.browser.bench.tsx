import { range } from 'lodash-es'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { updateBatcher } from '../../kernel/container/updateBatcher'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { testKernel } from '../../testing/testKernel'
import { TableComponent } from './TableComponent'
import { tableOf } from './testing/tableOf'

const LINES = range(20)
const FRAME_MS = 1000 / 60

function bigTable() {
  const { addElement } = testKernel({ components: [TableComponent] })
  const { id } = addElement(tableOf(LINES.map((row) => LINES.map((column) => `${row}·${column}`))))
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  return {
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
  expect(page.querySelector('td')!.getBoundingClientRect().width).toBeGreaterThan(0)

test('a table of 20 x 20 cells with text is drawn', async (context) => {
  const times = LINES.map(() => {
    const table = bigTable()
    const start = performance.now()
    table.draw()
    const ms = performance.now() - start
    table.close()
    return ms
  })
  const figure = times.toSorted((a, b) => a - b)[LINES.length >> 1]
  report(context, { name: 'drawing 20 x 20 cells', figure, floor: FRAME_MS, unit: 'ms' })
})

test('a character is typed into a cell of such a table', async (context) => {
  const table = bigTable()
  table.draw()
  const editor = textEditorManager.getTextEditor(textEditorManager.getTextEditorIds()[210])!
  editor.IsEditable = true
  const figure = await medianMs(20, () => {
    editor.DocumentManager.EditChar('x')
    flushSync(() => updateBatcher.release())
    takeLayoutIn(table.page)
  })
  table.close()
  report(context, { name: 'a character in a cell', figure, floor: FRAME_MS, unit: 'ms' })
})
