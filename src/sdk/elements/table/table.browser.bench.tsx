import { range } from 'lodash-es'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { richTextSaveInfoCreator } from '../../text-layer/richTextSaveInfoCreator'
import { testKernel } from '../../testing/testKernel'
import { newCell, tableCellTextDefaults } from './grid/cells'
import { TableComponent } from './TableComponent'

const LINES = 20
const ROUNDS = 15

function bigTable() {
  const { addElement } = testKernel({ components: [TableComponent] })
  const rows = range(LINES).map((row) => ({
    height: 62,
    cells: range(LINES).map((column) => {
      const cell = newCell()
      cell.text.richText = richTextSaveInfoCreator({ ...tableCellTextDefaults, text: `${row}·${column}` })
      return cell
    }),
  }))
  const columnWidths = range(LINES).map(() => 90)
  return addElement({ _type: 'Table', width: 90 * LINES, height: 62 * LINES, columnWidths, rows })
}

test('a table of 20 x 20 cells with text is drawn', async (context) => {
  const { id } = bigTable()
  const page = document.body.appendChild(document.createElement('div'))
  const times = range(ROUNDS).map(() => {
    const root = createRoot(page)
    const start = performance.now()
    flushSync(() => root.render(<ElementContainer id={id} innerHOC={ElementWrapper} />))
    // Takes layout in.
    expect(page.querySelector('td')!.getBoundingClientRect().width).toBeGreaterThan(0)
    const ms = performance.now() - start
    root.unmount()
    return ms
  })
  page.remove()
  const figure = times.toSorted((a, b) => a - b)[ROUNDS >> 1]
  report(context, { name: `${LINES} x ${LINES} cells`, figure, floor: 1000 / 60, unit: 'ms' })
})
