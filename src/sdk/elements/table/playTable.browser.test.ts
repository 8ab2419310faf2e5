import { afterEach, expect, test } from 'vitest'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { TableComponent } from './TableComponent'
import { tableOf } from './testing/tableOf'

let close: (() => void) | undefined
afterEach(() => close?.())

test('while playing, a press uncovers the text of a cell, also in a table that is shown larger', async () => {
  const table = tableOf([['a', 'b']])
  table.rows[0].cells[1].isErasable = true
  const place = { x: 100, y: 100, width: 400, height: 124 }
  const stage = await pointerStage('play', [{ ...table, ...place }], [TableComponent])
  close = stage.close
  await expect.poll(() => document.querySelector('td')).toBeTruthy()
  const [first, second] = document.querySelectorAll('td')
  expect(first.getBoundingClientRect()).toMatchObject({ width: 200, height: 124 })
  const isCovered = () => second.matches('.orvu-table-tr-td-mask')
  expect(isCovered()).toBe(true)

  await pointer.click(stage.at(400, 160))
  await expect.poll(isCovered).toBe(false)
  stage.get(IHistoryService).undo()
  await expect.poll(isCovered).toBe(true)
})
