import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { activitySlides } from '../../../standins/courseware/activitySlides'
import { makePackage } from '../../../standins/courseware/makePackage'
import { textElement } from '../../../standins/courseware/slideElements'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import type { DictationCardModel } from '../elements/dictation/DictationCardModel'
import { showAnswer } from '../elements/dictation/play/DictationAnswerList'
import { ICommandService } from '../kernel/ids/ICommandService'
import { orvuDepsContainer } from '../kernel/di/container'
import { testPlayer } from '../testing/testPlayer'

const box = { id: 'title', x: 0, y: 0, width: 500, height: 50 }
/** A slide for each text. */
const lesson = (...texts: string[]) =>
  makePackage({ slides: texts.map((text) => ({ Elements: [textElement(text, box)] })) })

let player: ReturnType<typeof testPlayer>
beforeEach(() => {
  player = testPlayer()
})
afterEach(() => player.close())

test('a courseware shows and is paged, and another one takes its place', async () => {
  const { publish, start, shownText, press, requests } = player
  publish('c1', lesson('one', 'two', 'three'))
  publish('c2', lesson('four'))
  const afterStageMount = vi.fn()
  const play = await start('c1', { options: { lifeCycle: { afterStageMount } } })
  await expect.poll(shownText).toBe('one')
  expect(afterStageMount).toHaveBeenCalledOnce()
  // Document, board, references and three slides.
  expect(requests.filter((url) => url.startsWith('blob:'))).toHaveLength(6)

  press('下一页')
  await expect.poll(shownText).toBe('two')
  press('下一页')
  await expect.poll(shownText).toBe('three')

  await play.switchVxpak({ vxpakId: 'c2' })
  await expect.poll(shownText).toBe('four')
  expect(play.stage.getSlideIds()).toHaveLength(1)
  expect(play.getCoursewareInfo()).toMatchObject({ coursewareId: 'c2' })
})

test('a game that is being played is left for another courseware', async () => {
  const { publish, start, shownText, container } = player
  publish('game', makePackage({ slides: activitySlides.slice(0, 1) }))
  publish('next', lesson('next'))
  const play = await start('game')
  await expect.poll(() => container.querySelector('[class*=activity]')).not.toBeNull()
  expect(await play.switchVxpak({ vxpakId: 'next' })).toBe(true)
  await expect.poll(shownText).toBe('next')
})

test('an expired link shows on the screen, and a second start plays', async () => {
  const { publish, refuse, start, shownText, container } = player
  refuse('expired', 4130)
  publish('c3', lesson('good'))
  const errorCaptured = vi.fn()
  await expect(start('expired', { options: { lifeCycle: { errorCaptured } } })).rejects.toThrow('init data fail')
  expect(container.querySelector('#orvu__failure-render')?.className).toContain('link_failure')
  expect(errorCaptured).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ scope: 'openCourseware', category: 'FetchDetail', error_code: 4130 }),
  )
  await start('c3')
  await expect.poll(shownText).toBe('good')
  expect(document.querySelector('#orvu__failure-render')).toBeNull()
})

test('keys drive the player, unless they go into a field', async () => {
  const { publish, start, shownText } = player
  publish('c4', lesson('one', 'two'))
  await start('c4')
  await expect.poll(shownText).toBe('one')
  const execute = vi.spyOn(orvuDepsContainer.get(ICommandService), 'executeCommand')

  const field = document.body.appendChild(document.createElement('input'))
  field.focus()
  await userEvent.keyboard('ab{Backspace}{ArrowLeft}{PageDown}')
  expect(field.value).toBe('a')
  expect(execute).not.toHaveBeenCalled()
  field.remove()

  await userEvent.keyboard('{Backspace}{ArrowRight}')
  expect(execute.mock.calls).toEqual([
    ['deleteElements', { elemIds: [] }],
    ['nextPage', undefined],
  ])
  await expect.poll(shownText).toBe('two')
})

test('the arrows scroll the answers that lie over the stage', async () => {
  const { publish, start, shownText } = player
  publish('c8', lesson('one'))
  await start('c8')
  await expect.poll(shownText).toBe('one')
  const data = { getSome: () => ({ settingInfo: {}, unitsInfos: [{ wordsInfos: [{ word: 'apple' }] }] }) }
  showAnswer({ data } as unknown as DictationCardModel)
  document.querySelector<HTMLElement>('.dictation-answer-sound')!.focus()
  const heard = vi.fn()
  window.addEventListener('keydown', ({ defaultPrevented }) => heard(defaultPrevented), { once: true })
  await userEvent.keyboard('{ArrowDown}')
  expect(heard).toHaveBeenCalledExactlyOnceWith(false)
  await userEvent.keyboard('{Escape}')
})

test('the arrows turn the pages of every host, whatever is selected', async () => {
  const { publish, start, shownText } = player
  publish('c7', lesson('one', 'two'))
  await start('c7', { editMode: 'edit' })
  await expect.poll(shownText).toBe('one')
  const { selectionService, slideService, stageService } = serviceAccessor
  selectionService.setSelectedElementIds(slideService.getElementIds())
  await userEvent.keyboard('{ArrowRight}')
  expect(stageService.getCurrSlideIndex()).toBe(1)
})

test('what one player shows, another one plays from its records', async () => {
  const { publish, start, shownText, requests } = player
  publish('c5', lesson('one', 'two'))
  const first = await start('c5')
  await expect.poll(shownText).toBe('one')
  const data = first.extractCoursewareSaveInfoData()
  requests.length = 0

  const [, slideId] = data.board.slides
  const second = await start('', { dataProvider: { type: 'model', options: { slideId }, data: data as never } })
  await expect.poll(shownText).toBe('two')
  expect(second.getCurrentSlideDataId()).toBe(slideId)
  expect(requests.filter((url) => url.includes('/detail'))).toEqual([])
})

test('a player that was put aside comes back on the slide that is asked for', async () => {
  const { publish, start, shownText } = player
  publish('c6', lesson('one', 'two', 'three'))
  const play = await start('c6')
  await expect.poll(shownText).toBe('one')
  play.reset()
  await expect.poll(shownText).toBeUndefined()
  play.startToDisplay(2)
  await expect.poll(shownText).toBe('three')
  expect([play.goByIndex(2), play.gotoSlide('unknown'), play.goByIndex(1)]).toEqual([false, false, true])
  await expect.poll(shownText).toBe('two')
})
