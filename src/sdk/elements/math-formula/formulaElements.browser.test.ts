/*
 * Runs math and chemical formulas through creation, resizing, editing, undo and the request for an
 * editor, on a stage in a real browser. One test body serves both kinds through the kinds table.
 * Typesetting and rendering finish later than the calls that cause them, so the tests poll the
 * page and the data before going on.
 */
import { afterEach, expect, test } from 'vitest'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IElementService } from '../../kernel/ids/IElementService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { ChemicalFormulaComponent } from '../chemical-formula/ChemicalFormulaComponent'
import { chemicalFormulaCreator } from '../chemical-formula/chemicalFormulaCreator'
import { editChemicalFormula } from '../chemical-formula/editChemicalFormula'
import { chemicalFormulaEditEvents, mathFormulaEditEvents } from '../formula/formulaEditEvents'
import { editMathFormula } from './editMathFormula'
import { MathFormulaComponent } from './MathFormulaComponent'
import { mathFormulaCreator } from './mathFormulaCreator'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

/**
 * Returns only once a formula has been drawn, so callers may measure it right away.
 */
async function show(record: SaveRecord, editMode: 'edit' | 'play' = 'edit') {
  stage = await pointerStage(editMode, [{}], [MathFormulaComponent, ChemicalFormulaComponent])
  const element = stage.kernel.addElement(record)
  await expect.poll(() => document.querySelector('.orvu-formula')).toBeTruthy()
  return element
}

const formulas = [{ value: 'x=1' }]
/**
 * Hides the differing arguments of the two creators and editors. Only the first scale differs in
 * outcome: a new chemical formula is shown at twice its origin width.
 */
const kinds = {
  math: {
    create: () => mathFormulaCreator({ latexFormula: { formulas, formulaColor: 'red' } }),
    edit: (id: string, value: string) => editMathFormula({ id, data: [{ value }], formulaColor: 'blue' }),
    firstScale: 1,
  },
  chemical: {
    create: () => chemicalFormulaCreator({ latexFormula: { formulas, foreground: 'red' } }),
    edit: (id: string, value: string) => editChemicalFormula({ id, formulas: [value], formulaColor: 'blue' }),
    firstScale: 2,
  },
}

for (const [kind, { create, edit, firstScale }] of Object.entries(kinds))
  test(`a ${kind} formula comes to the middle of the slide, and its element grows with it`, async () => {
    const { id, data } = await show(await create())
    const place = () => data.getSome(['x', 'y', 'width', 'height'])
    // Shown width over the formula's natural width; an edit must keep it though both widths
    // change.
    const scale = () => data.get('width') / data.get('originWidth')
    const { x, y, width, height } = place()
    // The middle of a slide of 1280 by 720.
    expect([x + width / 2, y + height / 2, scale()]).toEqual([640, 360, firstScale])

    stage.get(IElementService).updateSize(id, { width: width * 1.5, height: height * 1.5 })
    // Taken after the resize, so the later comparisons are with the enlarged element.
    const before = place()
    // Looks the element up anew each time, as a render may have replaced it.
    const drawn = () => document.querySelector('.orvu-formula')!.getBoundingClientRect()
    await expect.poll(() => drawn().width).toBeCloseTo(before.width, 0)
    await edit(id, 'x=1+y')
    await expect.poll(() => data.get('width')).toBeGreaterThan(before.width)
    // The longer formula widens the box but keeps the user's enlargement: 1 becomes 1.5 for math,
    // 2 becomes 3 for chemical.
    expect(scale()).toBeCloseTo(firstScale * 1.5)
    expect(getComputedStyle(document.querySelector('.orvu-formula')!).color).toBe('rgb(0, 0, 255)')

    // The conversion throws before anything is recorded, so the rejected edit must leave no step
    // behind.
    await expect(edit(id, '\\frac{1')).rejects.toThrow('Missing close brace')
    stage.get(IHistoryService).undo()
    await expect.poll(() => data.get('width')).toBeCloseTo(before.width)
    // A single undo empties the stack, so the good edit counted as one step, the growth of the
    // element included.
    expect(stage.get(IHistoryService).getUndoStackLength()).toBe(0)
  })

test('a formula fills the box that the file gives it', async () => {
  const record = await kinds.math.create()
  await show({ ...record, x: 100, y: 100, width: 300, height: 50 }, 'play')
  const { width, height } = document.querySelector('.orvu-formula')!.getBoundingClientRect()
  // Rounded, since the browser may report fractions of a pixel.
  expect([Math.round(width), Math.round(height)]).toEqual([300, 50])
})

test('the button beside a selected formula asks the host for its editor', async () => {
  const record = await kinds.math.create()
  const { id, ctrlElement } = await show(record)
  const requests: unknown[] = []
  // Listens to both kinds, so a request sent through the wrong one would show up as well.
  const subscriptions = [mathFormulaEditEvents, chemicalFormulaEditEvents].map(({ formulaToEdit }) =>
    formulaToEdit.event((request: unknown) => requests.push(request)),
  )
  stage.get(ISelectionService).setSelectedElementIds([id])
  const button = () => document.querySelector('.to-edit')
  await expect.poll(button).toBeTruthy()
  const { x, y } = button()!.getBoundingClientRect()
  // Clicks a little inside the button's corner.
  await pointer.click({ x: x + 10, y: y + 10 })
  expect(requests).toEqual([{ modelId: id, mathML: record.mathML, color: 'red' }])
  // Pressing the button must not take the selection from the element.
  expect(stage.get(ISelectionService).getSelectedElementIds()).toEqual([id])

  ctrlElement.setIsLocked(true)
  await expect.poll(button).toBeNull()
  // The events are shared by the whole module and outlive the stage, so the listeners are removed
  // here.
  subscriptions.forEach((subscription) => subscription.dispose())
})
