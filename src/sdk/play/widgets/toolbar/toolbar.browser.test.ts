import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { IElementService } from '../../../kernel/ids/IElementService'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { IWidgetService } from '../../../kernel/ids/IWidgetService'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

async function select(...shapes: SaveRecord[]) {
  stage = await pointerStage('play', shapes)
  stage.get(IWidgetService).init()
}
async function showToolbar() {
  stage.get(ISelectionService).setSelectedElementIds(stage.elements.map(({ id }) => id))
  await expect.poll(() => document.getElementById('playCtrlTool')).not.toBeNull()
}

const find = (selector: string) => document.querySelector<HTMLElement>(selector)!
const labels = () => [...document.querySelectorAll('.ctrlBtn')].map(({ textContent }) => textContent)
function press(selector: string) {
  const { x, y, width, height } = find(selector).getBoundingClientRect()
  return pointer.click({ x: x + width / 2, y: y + height / 2 })
}

test('only what every element allows is offered, and the buttons do it', async () => {
  await select({ x: 100, y: 100 }, { x: 300, y: 100, ctrlDelete: false })
  await showToolbar()
  expect(labels()).toEqual(['置顶', '克隆'])
  const [first, second] = stage.elements
  const elementService = stage.get(IElementService)
  first.ctrlElement.setCloneStatus(true)
  const cloned = () => [first, second].map(({ id }) => elementService.getCloneStatus(id))
  await press('[data-button=copy]')
  expect(cloned()).toEqual([true, true])
  await expect.poll(() => find('[data-button=copy]').className).toContain('active')
  await press('[data-button=copy]')
  expect(cloned()).toEqual([false, false])
  stage.get(IHistoryService).undo()
  expect(cloned()).toEqual([true, true])

  stage.get(ISelectionService).setSelectedElementIds([first.id])
  await expect.poll(labels).toEqual(['置顶', '克隆', '删除'])
  await press('[data-button=toTop]')
  expect(stage.get(ISlideService).getElementIds()).toEqual([second.id, first.id])
  await press('[data-button=delete]')
  expect(stage.get(ISlideService).getElementIds()).toEqual([second.id])
})

test('the Delete key deletes elements, but not while the user types', async () => {
  await select({ x: 100, y: 100 })
  await showToolbar()
  const field = document.body.appendChild(document.createElement('input'))
  field.focus()
  await userEvent.keyboard('{Delete}')
  expect(stage.get(ISlideService).getElementIds()).toHaveLength(1)
  field.remove()
  await userEvent.keyboard('{Delete}')
  expect(stage.get(ISlideService).getElementIds()).toEqual([])
})

test('a picked border colour shows also on elements without a border, in one undo step', async () => {
  const colored = { ctrlForeground: true, ctrlBackground: true }
  await select({ x: 100, y: 100, ...colored }, { x: 300, y: 100, ...colored })
  // Shapes keep their look in "style" here.
  const looks = stage.elements.map(({ data, ctrlElement }, index) => {
    data.set('style', { lineType: 'None', fill: ['red', 'blue'][index] })
    const write = (key: string) => (value: unknown) => data.set('style', { ...data.getIn('style'), [key]: value })
    Object.assign(ctrlElement, {
      getLineType: () => data.getIn('style')!.lineType,
      getFill: () => ({ _type: 'ColorBrush', color: data.getIn('style')!.fill }),
      setStroke: write('stroke'),
      setLineType: write('lineType'),
      setStrokeWidth: write('width'),
      setFill: write('fill'),
    })
    return () => data.getIn('style')
  })
  await showToolbar()
  await press('[data-button=foreground]')
  await press('[data-color="rgba(234,78,78,1)"]')
  const look = { lineType: 'Normal', stroke: 'rgba(234,78,78,1)', width: 2 }
  expect(looks.map((read) => read())).toMatchObject([look, look])
  expect(stage.get(IWidgetService).getColorPickerValue().stroke).toBe('rgba(234,78,78,1)')
  await expect.poll(() => find('.ctrlPickerCube.active')?.dataset.color).toBe('rgba(234,78,78,1)')

  await press('[data-button=background]')
  await expect.poll(() => find('.ctrlPickerCube.active')).toBeNull()
  await press('[data-color="rgba(0,0,0,0)"]')
  expect(looks.map((read) => read()!.fill)).toEqual(['rgba(0,0,0,0)', 'rgba(0,0,0,0)'])
  await press('[data-button=background]')
  await expect.poll(() => find('.ctrlPicker')).toBeNull()

  const history = stage.get(IHistoryService)
  expect(history.getUndoStackLength()).toBe(2)
  history.undo()
  history.undo()
  expect(looks.map((read) => read())).toEqual([
    { lineType: 'None', fill: 'red' },
    { lineType: 'None', fill: 'blue' },
  ])
})

test('buttons of element types come first, and for several elements only those that all offer', async () => {
  await select({ x: 100, y: 100 }, { x: 300, y: 100 })
  const pressed: string[] = []
  const custom = (type: string, isShowAllin?: boolean) => ({
    type,
    text: type,
    className: '',
    stateKey: '',
    ctrlActivable: false,
    isShowAllin,
    func: () => pressed.push(type),
  })
  const [first, second] = stage.elements
  Object.assign(first, { getCustomBtns: () => [custom('a'), custom('b'), custom('c', false)] })
  Object.assign(second, { getCustomBtns: () => [custom('a'), custom('c', false), custom('d')] })
  await showToolbar()
  expect(labels()).toEqual(['a', '置顶', '克隆', '删除'])
  await press('[data-button=a]')
  expect(pressed).toEqual(['a'])
})

test('a preview covers the buttons of what stays selected', async () => {
  stage = await pointerStage('edit', [{ x: 100, y: 100 }])
  stage.get(IWidgetService).init()
  await showToolbar()
  const { x, y } = find('[data-button=delete]').getBoundingClientRect()
  const isCovered = () => Boolean(document.elementFromPoint(x + 9, y + 9)?.closest('.orvu-hidden-slide'))
  expect(isCovered()).toBe(false)
  stage.get(IStageService).previewElementInHiddenSlide([{ ...stage.elements[0].data.toSaveInfo(), id: 'element-1' }])
  await expect.poll(isCovered).toBe(true)
})
