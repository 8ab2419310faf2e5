/*
 * Runs single activity items on a real stage in the browser and compares what the page shows with
 * what the item's data holds. Every test begins with `show`, which builds the stage and leaves its
 * close function in a shared variable for the hook after the test. A second call within one test
 * would overwrite that function and leave the first stage open.
 */
import { afterEach, expect, test } from 'vitest'
import { renderSlideHtml } from '../../../../courseware/thumbnails/renderSlideHtml'
import { IElementService } from '../../../../kernel/ids/IElementService'
import { IHistoryService } from '../../../../kernel/ids/IHistoryService'
import { ISlideService } from '../../../../kernel/ids/ISlideService'
import type { SaveRecord } from '../../../../kernel/base/SaveRecord'
import { press } from '../../../../text-engine/testing/editorFixture'
import { richTextSaveInfoCreator } from '../../../../text-layer/richTextSaveInfoCreator'
import { pointer } from '../../../../testing/pointer'
import { testStage } from '../../../../testing/testStage'
import { ActivityComponent } from '../../ActivityComponent'
import type { ActivityType } from '../../kinds/activityKinds'
import { ActivityItemComponent } from '../ActivityItemComponent'
import type { ActivityItemModel } from '../ActivityItemModel'

let close: (() => void) | undefined
afterEach(() => close?.())

const box = (selector: string) => document.querySelector(selector)!.getBoundingClientRect()

/** An item of 300 x 100 on a slide with an activity. */
async function show(key: ActivityType, editMode: 'edit' | 'play', fields: SaveRecord) {
  const stage = testStage({ slides: 1, editMode, components: [ActivityComponent, ActivityItemComponent] })
  close = stage.close
  const { get, addElement } = stage.kernel
  get(ISlideService).addExtensions([{ _type: 'Activity', key }])
  const place = { x: 100, y: 100, width: 300, height: 100 }
  // `fields` are spread last, so a test may override the place as well.
  const item = addElement({ _type: 'ActivityItem', ...place, ...fields }) as ActivityItemModel
  stage.show()
  stage.takePointer()
  await expect.poll(() => stage.rendered.mock.calls.length).toBeGreaterThan(0)
  return { item, get }
}

/**
 * `fields` come after the defaults, which lets the gap test replace the alignment of 2 by 0.
 */
const text = (content: string, fields = {}) => richTextSaveInfoCreator({ text: content, align: 2, ...fields })

test('a click edits the text of a selected item, and a formula takes its place', async () => {
  const { item, get } = await show('Classify', 'edit', { text: text('a') })
  const { left, top, width, height } = box('.text-editor')
  const middle = { x: left + width / 2, y: top + height / 2 }
  // The first click selects the item, the second one at the same point starts editing.
  await pointer.click(middle)
  await pointer.click(middle)
  await press('b')
  const history = get(IHistoryService)
  const shown = () => item.data.getIn('text')!.text
  // The caret may land on either side of the letter, so both orders pass.
  expect(shown()).toMatch(/^(ab|ba)$/)
  history.undo()
  expect(shown()).toBe('a')

  history.doWithRecordAction(() => item.ctrlElement.editFormula('<math><mi>x</mi></math>', 'MathFormula'))
  await expect.poll(() => document.querySelector('.component-math-formula')?.textContent).toContain('x')
  // A formula empties the text and locks it. Both changes belong to one recorded action, so a
  // single undo brings them back.
  expect([shown(), item.ctrlElement.canEditText()]).toEqual(['', false])
  history.undo()
  await expect.poll(() => document.querySelector('.component-math-formula')).toBeNull()
  expect([shown(), item.ctrlElement.canEditText()]).toEqual(['a', true])
})

test('the text stays in the middle of an item that is resized', async () => {
  const { item, get } = await show('Classify', 'edit', { text: text('ab'), textVerticalAlignment: 'Center' })
  const distance = () => {
    const [outer, inner] = [box('.item-box'), box('.text-container > div')]
    // Sums of opposite edges differ by twice the distance between the centres, so the limit of 4
    // below allows a shift of less than 2 px.
    return [outer.left + outer.right - inner.left - inner.right, outer.top + outer.bottom - inner.top - inner.bottom]
  }
  const isCentred = () => distance().every((pixels) => Math.abs(pixels) < 4)
  await expect.poll(isCentred).toBe(true)
  get(IElementService).updateSize(item.id, { width: 500, height: 200 })
  // The width is checked too, since the old layout was already centred and would pass before the
  // new size is drawn.
  await expect.poll(() => box('.item-box').width > 300 && isCentred()).toBe(true)
})

test('while a gap filling is played, its text tells where the gaps are', async () => {
  const richText = text('', { align: 0, fontSize: 40 })
  const [line] = richText.textLines
  // Level 1 stands for 97.657 x 46.017 at font size 40. The text has just that size, so the scale
  // is 1, and the measured offsets are whole numbers: 98 and 46.
  const gap = { text: ' ', extensions: [{ _type: 'ActivityCharSaveInfo', underlineLevel: 1 }] }
  line.textRuns = [{ text: '一' }, gap, { text: '二' }].map((run) => ({ ...line.defaultRunProperty!, ...run }))
  const { item } = await show('GapFilling', 'play', {
    text: { ...richText, text: '一 二' },
    resourceType: 'Container',
    textVerticalAlignment: 'Top',
  })
  await expect.poll(() => item.data.get('hotAreaList')).toHaveLength(1)
  const [area] = item.data.get('hotAreaList')
  // Behind one letter of 40 px.
  expect(area).toMatchObject({ className: '', width: 98, height: 46 })
  // 10 is the default padding and 40 the width of the letter before the gap. A precision of -1
  // accepts a difference of less than 5.
  expect(area.x).toBeCloseTo(10 + 40, -1)

  item.ctrlElement.changeHotAreaClass(0, 'gap-enter')
  await expect.poll(() => document.querySelector('.gap')?.className).toBe('gap gap-enter')
  // A new class makes the item draw again, and the gap must be measured at the same place as
  // before.
  expect(item.data.get('hotAreaList')[0].x).toBe(area.x)
})

test('while a choice is played, its items are in its thumbnail alone', async () => {
  const { item } = await show('Choice', 'play', { text: text('小红') })
  expect(document.querySelector('.activity-item')).toBeNull()
  // The live size drops to 0 while the activity's page does the showing, but the saved size must
  // stay, or saving during play would lose it.
  expect(item.data.getSome(['width', 'height'])).toEqual({ width: 0, height: 0 })
  expect(item.data.toSaveInfo()).toMatchObject({ width: 300, height: 100 })
  expect(await renderSlideHtml('slide-1')).toMatch(/item-box" style="width: 300px; height: 100px;/)
})
