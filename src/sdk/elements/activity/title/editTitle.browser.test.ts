/*
 * Edits the title of a group competition in a real browser page and follows it from the keyboard
 * to the model and back. The test adds an activity to the slide, checks what is shown, types at
 * the end of the title, and then looks at the letter size, the undo steps and the effect of one
 * undo.
 */
import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { ActivityComponent } from '../ActivityComponent'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

test('a title is edited where it stands: each change is a step, and long titles have smaller letters', async () => {
  stage = await pointerStage('edit', [{}], [ActivityComponent])
  const slideService = stage.get(ISlideService)
  const history = stage.get(IHistoryService)
  // Only the number of items matters for the time: one item at High takes 7000 ms, shown as 00 :
  // 07, and flashes because it is under 10000 ms.
  const config = { interactiveTheme: 'Fruit', difficulty: 'High', items: [{}] }
  slideService.addExtensions([{ _type: 'Activity', key: 'GroupCompetition', config }])
  const [activity] = slideService.getExtensionsByType('Activity')
  const title = () => activity.data.getIn('config').interactiveTheme
  const find = (selector: string) => document.querySelector<HTMLElement>(selector)
  await expect.poll(() => find('.activityScrollBar')?.textContent).toBe('Fruit')
  expect([find('.time')!.textContent, find('.time')!.className]).toEqual(['00 : 07', expect.stringContaining('flash')])

  const fontSize = () =>
    textEditorManager.getTextEditor(activity.id)!.GetBusinessRichText().textLines[0].textRuns[0].fontSize
  expect(fontSize()).toBe(40)
  const { x, y, width, height } = find('.activityScrollBar .orvu__super-text')!.getBoundingClientRect()
  await pointer.click({ x: x + width / 2, y: y + height / 2 })
  // The click lands in the middle of the title, so the caret has to be moved to the end first.
  await userEvent.keyboard('{End}')
  // Ten characters typed one by one make the ten undo steps expected below; undoing one removes
  // just the last question mark.
  for (const letter of ' or not?!?') await userEvent.keyboard(letter)
  await expect.poll(title).toBe('Fruit or not?!?')
  await expect.poll(fontSize).toBe(20)
  expect(history.getUndoStackLength()).toBe(10)
  history.undo()
  await expect
    .poll(() => [title(), find('.activityScrollBar')!.textContent])
    .toEqual(['Fruit or not?!', 'Fruit or not?!'])
})
