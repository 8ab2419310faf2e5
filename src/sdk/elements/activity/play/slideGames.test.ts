/*
 * Plays the three games by calling their engines, with no pointer and no page. A helper builds a
 * slide with an activity and items, and its `drag` does what a move and a release would cause.
 * Animations don't end by themselves here, so a test calls the handler for their end where the
 * game waits for it. Timers are faked, so pauses between verdicts pass only when a test moves the
 * clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { testKernel } from '../../../testing/testKernel'
import { ActivityComponent } from '../ActivityComponent'
import type { ActivityModel } from '../ActivityModel'
import { ActivityItemComponent } from '../item/ActivityItemComponent'
import type { ActivityItemModel } from '../item/ActivityItemModel'
import { ClassifyEngine } from './classify/ClassifyEngine'
import { GapFillingEngine } from './gap-filling/GapFillingEngine'
import type { SlideGame } from './SlideGame'
import { settleItems } from './slideItems'
import { TextMatchEngine } from './text-match/TextMatchEngine'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A slide with an activity. Its items are 100 x 100; what starts with a capital letter is a container. */
function slideWith(config: SaveRecord, places: Record<string, Point>, activitySetting?: SaveRecord) {
  const kernel = testKernel({ components: [ActivityComponent, ActivityItemComponent], config: { editMode: 'play' } })
  const slideService = kernel.get(ISlideService)
  slideService.addExtensions([{ _type: 'Activity', config, activitySetting }])
  const [activity] = slideService.getExtensionsByType('Activity') as ActivityModel[]
  const items: Record<string, ActivityItemModel> = {}
  for (const [id, place] of Object.entries(places)) {
    const resourceType = /^[A-Z]/.test(id) ? 'Container' : 'Material'
    // Digits are taken out of the text, so "sun2" reads "sun" just as "sun" does. That makes two
    // materials with the same answer.
    const fields = { _type: 'ActivityItem', id, resourceType, text: { text: id.replace(/\d/, '') }, ...place }
    items[id] = kernel.addElement(fields) as ActivityItemModel
  }
  return {
    activity,
    items,
    slideId: kernel.slideIds[0],
    placeOf: (id: string) => items[id].data.getSome(['x', 'y']),
    status: () => activity.data.get('status'),
    drag(game: SlideGame, id: string, to: Point) {
      const { ctrlElement } = items[id]
      // Read before the item is moved, as the game needs the place it was taken from.
      const from = ctrlElement.getPositionInfo()
      // The engines look at where the item lies, so it has to be there before `hover`.
      ctrlElement.setPosition(to.x, to.y)
      game.hover(items[id])
      // The answer is not used: an item let go beside all places stays there in these tests.
      game.drop(items[id], { x: from.x, y: from.y })
    },
  }
}

/**
 * Items stand 200 apart: "owl", "hen", "cod" get x = 0, 200 and 400.
 */
const row = (y: number, ...ids: string[]) => Object.fromEntries(ids.map((id, index) => [id, { x: index * 200, y }]))

const animals = {
  _type: 'ClassifyConfig',
  classifies: [
    { id: 'Birds', items: [{ id: 'owl' }, { id: 'hen' }] },
    { id: 'Fish', items: [{ id: 'cod' }] },
  ],
}

test('categories eat what belongs to them and refuse the rest, also when the slide was left in between', () => {
  const slide = slideWith(animals, { ...row(0, 'Birds', 'Fish'), ...row(500, 'owl', 'hen', 'cod') })
  const { activity, items, slideId, placeOf, status, drag } = slide
  items.owl.data.set('hyperlink', 'https://owls')
  const game = new ClassifyEngine(activity, slideId)

  // Its middle is at 60, 60, inside Birds, which doesn't list it.
  drag(game, 'cod', { x: 10, y: 10 })
  const ended = { animationName: 'say-no', target: null }
  // The refused material starts back only after the container's animation, and arrives after its
  // own translation.
  items.Birds.ctrlElement.afterAnimation(ended)
  items.cod.ctrlElement.afterTranslation()
  expect(placeOf('cod')).toEqual({ x: 400, y: 500 })

  drag(game, 'owl', { x: 10, y: 10 })
  // Eaten means hidden and without its link, which would otherwise still be shown.
  expect(items.owl.data.getSome(['isElementShow', 'hyperlink'])).toEqual({ isElementShow: false, hyperlink: undefined })
  drag(game, 'hen', { x: 10, y: 10 })
  drag(game, 'cod', { x: 100, y: 300 })
  // With its middle at 150, 350 it is over neither container, so nothing sends it back and the
  // game goes on.
  expect([placeOf('cod'), status()]).toEqual([{ x: 100, y: 300 }, undefined])

  // Knows of the two that were eaten from the activity alone, so one more material ends the game.
  const later = new ClassifyEngine(activity, slideId)
  drag(later, 'cod', { x: 210, y: 10 })
  expect(status()).toBe('FINISH')

  later.reset()
  expect(status()).toBeUndefined()
  expect(items.owl.data.getSome(['isElementShow', 'hyperlink'])).toEqual({
    isElementShow: true,
    hyperlink: 'https://owls',
  })
  const places = ['owl', 'hen', 'cod'].map((id) => placeOf(id).x)
  // The dealing may change who stands where, so only the set of places is compared.
  expect(places.sort((a, b) => a - b)).toEqual([0, 200, 400])
})

const gap = (id: string) => ({ _type: 'FillingContent', items: [{ id }] })
const sentence = {
  _type: 'GapFillingConfig',
  stem: { id: 'Stem', paragraphs: [{ contents: [gap('moon'), { _type: 'PlainContent' }, gap('sun')] }] },
  invalidItems: [{ id: 'star' }, { id: 'sun2' }],
}

test('gaps take one material each, are judged one after the other, and any move takes the marks away', () => {
  const places = { Stem: { x: 0, y: 0 }, ...row(500, 'moon', 'sun', 'star', 'sun2') }
  const { activity, items, slideId, placeOf, status, drag } = slideWith(sentence, places)
  // Two gaps, from 0 to 98 and from 300 to 398. Their height of 78 is just that of a material in
  // its smaller look.
  const area = { y: 20, width: 98, height: 78, className: '' }
  items.Stem.ctrlElement.setHotAreaList([
    { x: 0, ...area },
    { x: 300, ...area },
  ])
  const game = new GapFillingEngine(activity, slideId)
  const marks = () => ['moon', 'star', 'sun2'].map((id) => items[id].data.get('checkStatusClass') ?? '')

  // Both go to the first gap, so the second one has to push out the first.
  drag(game, 'sun', { x: 5, y: 5 })
  drag(game, 'moon', { x: 5, y: 5 })
  // Drawn at 0.78 of its size in the middle of the gap. The other one is back.
  expect([placeOf('moon'), placeOf('sun')]).toEqual([
    { x: 10, y: 20 },
    { x: 200, y: 500 },
  ])
  drag(game, 'star', { x: 310, y: 5 })
  // Full, though "star" is wrong: this status says nothing about the answers.
  expect(status()).toBe('FINISH')

  game.check()
  // The first verdict comes at once, the second after the pause.
  expect([status(), ...marks()]).toEqual(['PLAYING', 'check-right', '', ''])
  vi.advanceTimersByTime(300)
  expect(marks()).toEqual(['check-right', 'check-wrong', ''])
  // Put back into the same gap, it still loses its mark, and the next check starts from the first
  // gap.
  drag(game, 'star', { x: 310, y: 5 })
  game.check()
  // Whoever leaves the page finds all marks when they come back.
  game.end()
  expect(marks()).toEqual(['check-right', 'check-wrong', ''])

  // The words are right, whichever of the two materials they are on.
  drag(game, 'sun2', { x: 310, y: 5 })
  expect(marks()).toEqual(['', '', ''])
  game.check()
  // All right, so the status is set at once and no row of verdicts is run.
  expect(status()).toBe('CORRECT')
  drag(game, 'moon', { x: 0, y: 300 })
  // Taking one out of a correct text opens the game again.
  expect(status()).toBe('PLAYING')
})

const capitals = {
  _type: 'TextMatchConfig',
  matchItems: [
    { id: 'France', matchId: 'paris' },
    { id: 'Japan', matchId: 'tokyo' },
    { id: 'oslo', matchId: 'oslo', isInvalid: true },
  ],
}

test('materials glide into the slots, and a check sends the wrong ones back one after the other', () => {
  const places = { France: { x: 300, y: 0 }, Japan: { x: 300, y: 200 }, ...row(500, 'paris', 'tokyo', 'oslo') }
  const hotspotInfo = { relativeOffset: 200 / 0.6680161943319838 }
  const { activity, slideId, items, placeOf, status, drag } = slideWith(capitals, places, {
    resources: [{ id: 'Container', hotspotInfo }],
  })
  const game = new TextMatchEngine(activity, slideId)
  // `afterTranslation` ends the glide, so the position read next is the final one.
  const put = (id: string, y: number) => {
    drag(game, id, { x: 380, y })
    items[id].ctrlElement.afterTranslation()
  }

  // On the container, but below its slot.
  put('oslo', 70)
  expect(placeOf('oslo')).toEqual({ x: 380, y: 70 })
  // Let go near the slot, it ends exactly in it: 100 to the right of the container and level with
  // it.
  put('oslo', 10)
  put('paris', 210)
  // Both slots are filled, which is enough for this status, even by a material that fits nowhere.
  expect([status(), placeOf('oslo'), placeOf('paris')]).toEqual(['FINISH', { x: 400, y: 0 }, { x: 400, y: 200 }])
  game.check()
  // The first wrong one is back in its place in the row, while "paris" still waits for its turn.
  expect([status(), placeOf('oslo'), placeOf('paris')]).toEqual(['PLAYING', { x: 400, y: 500 }, { x: 400, y: 200 }])
  // Placed again before it was sent back.
  put('paris', 10)
  vi.advanceTimersByTime(1000)
  // The clock runs past its turn, but the verdict was for the old slot and must not move it from
  // the new one.
  expect(placeOf('paris')).toEqual({ x: 400, y: 0 })

  put('tokyo', 210)
  game.check()
  expect(status()).toBe('CORRECT')
})

test('a page that is left in the middle of a game sends wrong materials back at once', () => {
  const slide = slideWith(animals, { ...row(0, 'Birds', 'Fish'), ...row(500, 'owl', 'hen', 'cod') })
  const game = new ClassifyEngine(slide.activity, slide.slideId)
  slide.drag(game, 'cod', { x: 0, y: 0 })
  // The container's animation hasn't ended, so the refused material is still where it was let go.
  expect(slide.placeOf('cod')).toEqual({ x: 0, y: 0 })
  game.end()
  // Brings it back without waiting for that animation, which nobody would see the end of.
  settleItems(slide.slideId)
  expect(slide.placeOf('cod')).toEqual({ x: 400, y: 500 })
})
