/*
 * Plays the sorting game in a real page, with pointer moves and the stage around it. Unlike tests
 * of the engine alone, these cover the way from a drag to the game, the buttons and the board of
 * answers. Each test puts the same container and material on a slide, adds the activity and waits
 * for what it shows before going on.
 */
import { afterEach, expect, test } from 'vitest'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'
import { createActivityTitleRichText } from '../activityText'
import { ActivityComponent } from '../ActivityComponent'
import { ActivityItemComponent } from '../item/ActivityItemComponent'

const item = (id: string, resourceType: string, x: number, y: number, size: number) => ({
  _type: 'ActivityItem',
  id,
  resourceType,
  x,
  y,
  width: size,
  height: size,
  text: createActivityTitleRichText(id),
})

/**
 * With a single material the game is over as soon as that one is eaten.
 */
const config = { _type: 'ClassifyConfig', classifies: [{ id: 'Birds', items: [{ id: 'owl' }] }] }

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

test('a material is dragged into its category, the answers are shown, and the game starts again', async () => {
  const items = [item('Birds', 'Container', 0, 0, 300), item('owl', 'Material', 600, 400, 100)]
  stage = await pointerStage('play', items, [ActivityComponent, ActivityItemComponent])
  const { get, at, elements } = stage
  get(ISlideService).addExtensions([{ _type: 'Activity', key: 'Classify', config }])
  const find = (selector: string) => document.querySelector<HTMLElement>(selector)
  await expect.poll(() => find('.reset-btn')).not.toBeNull()

  // Let go right after the only move.
  await pointer.dragAlong([at(650, 450), at(150, 150)])
  // Taken in its middle, the owl is let go with its middle at 150, 150, inside the container that
  // reaches from 0 to 300.
  await expect.poll(() => find('.answer-board')?.textContent).toMatch(/Birds.*owl/)
  const { x, y, width, height } = find('.answer-board .reset-btn')!.getBoundingClientRect()
  await pointer.click({ x: x + width / 2, y: y + height / 2 })
  await expect.poll(() => find('.answer-board')).toBeNull()
  // One material has one place to be dealt to, so the exact position can be expected.
  expect(elements[1].data.getSome(['x', 'y', 'isElementShow'])).toEqual({ x: 600, y: 400, isElementShow: true })
})

test('the answers show whole texts, also those that set no height of their own', async () => {
  const items = [item('Birds', 'Container', 0, 0, 300), item('owl', 'Material', 600, 400, 100)]
  for (const { text } of items) text.sizeToContent = 'Manual'
  stage = await pointerStage('play', items, [ActivityComponent, ActivityItemComponent])
  // This key has the board draw texts from the data of the items, and the flag opens it without a
  // game.
  stage
    .get(ISlideService)
    .addExtensions([{ _type: 'Activity', key: 'SuperClassify', config, answerBoxVisibility: true }])
  const heightOf = (selector: string) => document.querySelector(selector)?.getBoundingClientRect().height
  // Waits for the lines to be laid out, or the heights compared next could be missing.
  await expect.poll(() => heightOf('.answer-item .line-container')).toBeGreaterThan(0)
  // The item must reach beyond its lines, so none of them is cut off.
  expect(heightOf('.answer-item')).toBeGreaterThan(heightOf('.answer-item .line-container')!)
})

test('a newer version of other pages leaves the places where the game begins', async () => {
  const items = [item('Birds', 'Container', 0, 0, 300), item('owl', 'Material', 600, 400, 100)]
  stage = await pointerStage('play', items, [ActivityComponent, ActivityItemComponent])
  const { get, at, elements } = stage
  get(ISlideService).addExtensions([{ _type: 'Activity', key: 'Classify', config }])
  await expect.poll(() => document.querySelector('.reset-btn')).not.toBeNull()
  await pointer.dragAlong([at(650, 450), at(750, 550)])
  const placeOf = () => elements[1].data.getSome(['x', 'y'])
  // The drag went 100 to the right and 100 down, over no container, and the owl stays there.
  expect(placeOf()).toEqual({ x: 700, y: 500 })
  get(IStageService).reset({ _type: 'Stage', slides: get(IStageService).getSlideIds() })
  await expect.poll(() => document.querySelector('.reset-btn')).not.toBeNull()
  // A game that took its starting places anew after the update would deal the owl to 700, 500.
  document.querySelector<HTMLElement>('.reset-btn')!.click()
  expect(placeOf()).toEqual({ x: 600, y: 400 })
})

test('what is let go under the tools comes back, elsewhere it stays', async () => {
  const items = [item('Birds', 'Container', 0, 0, 300), item('owl', 'Material', 600, 400, 100)]
  stage = await pointerStage('play', items, [ActivityComponent, ActivityItemComponent])
  const { get, at, elements } = stage
  get(ISlideService).addExtensions([{ _type: 'Activity', key: 'Classify', config }])
  await expect.poll(() => document.querySelector('.reset-btn')).not.toBeNull()
  // Stands for tools that lie over the slide. It is put around the slide's point 400, 500.
  const tools = document.body.appendChild(document.createElement('div'))
  const { x, y } = at(400, 500)
  tools.style.cssText = `position: fixed; left: ${x - 20}px; top: ${y - 20}px; width: 40px; height: 40px; z-index: 9999`
  const placeOf = () => elements[1].data.getSome(['x', 'y'])

  await pointer.dragAlong([at(650, 450), at(750, 550)])
  expect(placeOf()).toEqual({ x: 700, y: 500 })
  // Only its middle lies there, not the pointer.
  await pointer.dragAlong([at(710, 510), at(360, 460)])
  // Taken 10 from its corner, the owl ends at 350, 450, so its middle is at 400, 500 under the
  // box.
  tools.remove()
  // Back where the game began, not at 700, 500 where this drag took it.
  expect(placeOf()).toEqual({ x: 600, y: 400 })
})
