import { afterEach, beforeEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { makePackage } from '../../../standins/courseware/makePackage'
import { textElement } from '../../../standins/courseware/slideElements'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { testPlayer } from '../testing/testPlayer'
import { moveByArrows } from './moveByArrows'

let player: ReturnType<typeof testPlayer>
beforeEach(() => {
  player = testPlayer()
})
afterEach(() => player.close())

test('the arrows move what is selected, and one that is held makes one step', async () => {
  const { publish, start, shownText } = player
  const title = textElement('one', { id: 'title', x: 0, y: 0, width: 500, height: 50 })
  publish('arrows', makePackage({ slides: [{ Elements: [title] }, {}] }))
  await start('arrows', { editMode: 'edit' })
  await expect.poll(shownText).toBe('one')
  const binding = moveByArrows()
  const { elementService, historyService, selectionService, slideService, stageService } = serviceAccessor
  const [id] = slideService.getElementIds()
  const left = () => elementService.getPositionInfo(id).x
  const before = left()
  selectionService.setSelectedElementIds([id])
  await userEvent.keyboard('{ArrowRight>3/}')
  expect([left() - before, stageService.getCurrSlideIndex()]).toEqual([3, 0])
  historyService.undo()
  expect(left()).toBe(before)

  selectionService.clearActiveElements()
  await userEvent.keyboard('{ArrowRight}')
  expect(stageService.getCurrSlideIndex()).toBe(1)
  binding.dispose()
})
