/*
 * Plays tables on a real stage in the browser and checks what is laid out and what a press does.
 * Each test builds a table, opens a stage in play mode and hands its close function to the shared
 * variable, which afterEach calls. Rendering comes later than the call that causes it, so the
 * tests poll the page before they measure or press.
 */
import { afterEach, expect, test, vi } from 'vitest'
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
  // Asked anew at each poll, since the mask class comes and goes on the same cell.
  const isCovered = () => second.matches('.orvu-table-tr-td-mask')
  expect(isCovered()).toBe(true)

  // The second cell reaches from 300 to 500 across and from 100 to 224 down, so this point lies
  // well inside it.
  await pointer.click(stage.at(400, 160))
  await expect.poll(isCovered).toBe(false)
  // Uncovering is a step in the history, so undoing it puts the mask back.
  stage.get(IHistoryService).undo()
  await expect.poll(isCovered).toBe(true)
})

// Both sizing modes must give the same result, since row heights follow the text whichever mode
// was stored with it.
for (const sizeToContent of ['Height', 'Manual'])
  test(`while playing, a row grows with a text that needs more room than it was stored with: ${sizeToContent}`, async () => {
    const table = tableOf([
      ['a\nb\nc\nd\ne', 'x'],
      ['y', 'z'],
    ])
    Object.assign(table.rows[0].cells[0].text.richText, { sizeToContent })
    const stage = await pointerStage('play', [table], [TableComponent])
    close = stage.close
    const heights = () => [...document.querySelectorAll('tr')].map((row) => row.getBoundingClientRect().height)
    await expect.poll(() => heights()[0]).toBeGreaterThan(130)
    // Only the row with the five lines grows; its neighbour keeps its height.
    expect(heights()[1]).toBe(62)
    const [cell] = document.querySelectorAll('td')
    const text = cell.querySelector('.orvu__super-text')!.getBoundingClientRect()
    expect(text.bottom).toBeLessThanOrEqual(cell.getBoundingClientRect().bottom)
  })

test('the click that uncovers a cell doesn’t follow a link below the mask', async () => {
  const table = tableOf([['linked']])
  table.rows[0].cells[0].isErasable = true
  const stage = await pointerStage('play', [table], [TableComponent])
  close = stage.close
  await expect.poll(() => document.querySelector('td .orvu__super-text')).toBeTruthy()
  const clicked = vi.fn()
  document.querySelector('td .orvu__super-text')!.addEventListener('click', clicked)
  const { x, y } = document.querySelector('td .orvu__super-text')!.getBoundingClientRect()
  await pointer.click({ x: x + 20, y: y + 10 })
  await expect.poll(() => document.querySelector('.orvu-table-tr-td-mask')).toBe(null)
  expect(clicked).not.toHaveBeenCalled()
  // The same point as before. That this click arrives shows that the mask, and not a missed
  // position, kept the first one from the text.
  await pointer.click({ x: x + 20, y: y + 10 })
  expect(clicked).toHaveBeenCalledOnce()
})
