/*
 * Drives playback on a real stage and checks what the viewer sees: where shapes and slides stand,
 * and which of them are visible. The play helper builds the stage, fills the slides, initialises
 * the animation service before showing, and waits for the first drawing. The tests then step
 * through the stage service or click a shape. The stage is kept in a module variable, so that it
 * can be closed after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { SlideZoomRatio } from '../kernel/ids/ISlideService'
import { testStage } from '../testing/testStage'

let stage: ReturnType<typeof testStage>
afterEach(() => stage.close())

/**
 * Milliseconds to ticks of 100 ns: 100 ms become 1,000,000 ticks.
 */
const ticks = (ms: number) => ms * 10_000
const animation = (type: string, number: number, fields: SaveRecord = {}): SaveRecord => {
  // The ending of the type decides: "FadeIn" is an appearance, while "Line" has neither ending and
  // counts as an emphasis. A type that doesn't follow this pattern needs its category among the
  // fields, which are spread last and so win over the defaults.
  const category = type.endsWith('In') ? 'Appearance' : type.endsWith('Out') ? 'Disappearance' : 'Emphasis'
  const rest = { delay: 0, start: 0, repeatBehavior: 1, trigger: 'Click', duration: ticks(100) }
  return { _type: 'Animation', id: `${type}-${number}`, type, category, number, ...rest, ...fields }
}

/** Shows the first of the slides, each with the given elements. */
async function play(slides: SaveRecord[][], slideFields: SaveRecord[] = []) {
  stage = testStage({ slides: slides.length })
  const { kernel, slide, show, rendered } = stage
  const elements = slides.flatMap((shapes, index) =>
    shapes.map((fields) => kernel.addElement({ _type: 'Shape', ...fields }, kernel.slideIds[index])),
  )
  // Fields are matched to slides by position, so a slide without special fields needs an empty
  // record to hold its place.
  slideFields.forEach((fields, index) => slide(kernel.slideIds[index]).data.merge(fields))
  const animations = kernel.get(IAnimationService)
  animations.init()
  show()
  await expect.poll(() => rendered.mock.calls.length).toBeGreaterThan(0)
  return { ...stage, elements, animations, stageService: kernel.get(IStageService) }
}

const drawnSlides = () => [...document.querySelectorAll('.orvu-slide')]
const shapes = () => [...document.querySelectorAll<HTMLElement>('#slideContainer [data-orvu-cursor] > div')]
const shown = () => shapes().map((shape) => shape.checkVisibility({ opacityProperty: true, visibilityProperty: true }))

test('a motion path leaves the element at its end, and going back returns it', async () => {
  const path = animation('Line', 1, { path: 'M0 0 L120 40' })
  const { stageService, elements, kernel } = await play([[{ x: 50, y: 10, animations: [path] }]])
  const place = () => elements[0].data.getSome(['x', 'y'])
  const left = () => Math.round(shapes()[0].getBoundingClientRect().left)
  const before = left()
  await stageService.next()
  await expect.poll(left).toBeGreaterThan(before)
  // The path is relative to the element's own place: 50 + 120 gives 170, and 10 + 40 gives 50.
  // This reads the model, whereas the check before it reads pixels on the screen.
  await expect.poll(place).toEqual({ x: 170, y: 50 })
  await stageService.prev()
  expect(place()).toEqual({ x: 50, y: 10 })
  // Playback moves the element in its model, yet an author must not find that move among the steps
  // to undo.
  expect(kernel.get(IHistoryService).getUndoStackLength()).toBe(0)
})

test('a transition shows both slides until it ends', async () => {
  // A minute is long enough that the transition can't end by itself while the test looks at it.
  const fade = { transitionKey: 'Fade', duration: ticks(60_000) }
  const { stageService } = await play([[{}], [{}]], [{}, fade])
  // The methods are taken off the service, so they are bound to keep their "this". The fade is
  // stored on the second slide alone, yet the way back to the first shows a transition as well.
  for (const [go, index] of [
    [stageService.next.bind(stageService), 1],
    [stageService.prev.bind(stageService), 0],
  ] as const) {
    const [leaving] = drawnSlides()
    await go()
    await expect.poll(drawnSlides).toHaveLength(2)
    // The arriving slide comes first in the document and the leaving one second, in both
    // directions.
    expect(drawnSlides()[1]).toBe(leaving)
    // The same command again ends the transition at once.
    await go()
    await expect.poll(drawnSlides).toHaveLength(1)
    expect(stageService.getCurrSlideIndex()).toBe(index)
  }
})

test('a slide that leaves stays where it is, whatever the form of the next one', async () => {
  const tall = { width: 720, height: 1280, transitionKey: 'CircleOut', duration: ticks(60_000) }
  const { stageService, kernel } = await play([[{}], [{}]], [{}, tall])
  kernel.get(ISlideService).setSlideZoom(SlideZoomRatio.AUTO)
  const place = (slide: Element) => {
    const { x, y, width, height } = slide.getBoundingClientRect()
    return [x, y, width, height].map(Math.round)
  }
  const [leaving] = drawnSlides()
  // Index 2 is the width. The new zoom has to settle before the place is noted, or the comparison
  // at the end would fail for a reason other than the transition.
  await expect.poll(() => place(leaving)[2]).toBe(1000)
  const before = place(leaving)
  await stageService.next()
  await expect.poll(drawnSlides).toHaveLength(2)
  // Index 3 is the height. Once the tall slide has been fitted, a layout that also moved the
  // leaving slide would show.
  await expect.poll(() => place(drawnSlides()[0])[3]).toBe(600)
  expect(place(leaving)).toEqual(before)
})

// The limit belongs to the press: 200 ms still count as a click, 201 ms no longer do.
for (const [pressMs, isPlayed] of [
  [200, true],
  [201, false],
] as const)
  test(`a press of ${pressMs} ms on an element ${isPlayed ? 'plays' : 'does not play'} what it triggers`, async () => {
    // The second shape waits for a click on the first, which is named by its stored id.
    const triggered = animation('FadeIn', 1, { triggerSource: 'stored-element-1' })
    const { animations } = await play([[{}, { x: 300, animations: [triggered] }]])
    const played: string[] = []
    animations.onElemTriggerAni(({ index }) => played.push(...Object.keys(index)))
    // Faking the date alone lets the length of the press be set to the millisecond, while timers
    // and animation frames keep running.
    vi.useFakeTimers({ toFake: ['Date'] })
    shapes()[0].dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    vi.setSystemTime(Date.now() + pressMs)
    shapes()[0].click()
    vi.useRealTimers()
    expect(played).toEqual(isPlayed ? ['stored-element-1'] : [])
    if (isPlayed) await expect.poll(shown).toEqual([true, true])
  })
