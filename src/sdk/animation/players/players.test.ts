/*
 * Runs the animation service on a test kernel in play mode and checks what it tells while steps,
 * triggers, previews and slide transitions play. Time is faked: a test gives a command, lets some
 * milliseconds pass and compares the log of status changes, where each line begins with the
 * milliseconds since the slide was opened. Reading the log empties it, so a test can drop what
 * came before the part it is about. The expected times follow from the durations and delays given
 * to the effects.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SlideModel } from '../../core/slide/SlideModel'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IWidgetService } from '../../kernel/ids/IWidgetService'
import { testKernel } from '../../testing/testKernel'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Durations are stored in ticks of 100 ns, so half a second is 5,000,000.
 */
const seconds = (count: number) => count * 10_000_000
/**
 * The async form also lets promises settle between timers, which the players need to get from one
 * awaited group to the next.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const fadeIn = (id: string, trigger: string, fields: SaveRecord = {}) => ({
  id,
  type: 'FadeIn',
  category: 'Appearance',
  trigger,
  number: 1,
  duration: seconds(1),
  repeatBehavior: 1,
  ...fields,
})

/** Shows the first of three slides in play mode. Each entry has an element of its own on it. */
function open(animations: (SaveRecord | SaveRecord[])[], slideFields: SaveRecord = {}) {
  // Previews switch widgets off and on through this service. Here that does nothing.
  const doubles = [[IWidgetService, { toggleWidgetDisplay() {} }]] as const
  const kernel = testKernel({ slides: 3, config: { editMode: 'play' }, doubles })
  const { get, slideIds, addElement } = kernel
  // An entry may be one animation or a list; a list puts several effects on the same element.
  const elements = animations.map((animation) => addElement({ animations: [animation].flat() }))
  // Merged into all three slides, so a transition given here is also played when the stage moves
  // on or back.
  for (const id of slideIds) get(IModelService).getModelSync<SlideModel>(id)!.data.merge(slideFields)
  const service = get(IAnimationService)
  service.init()

  const start = Date.now()
  let told: string[] = []
  service.onStatusChange((entries) => {
    const statuses = entries.map(({ animationData, status }) => `${animationData.id} ${status}`)
    // One line per event: effects told together share a line, those told one after another get
    // lines of their own.
    told.push(`${Date.now() - start}: ${statuses.join(', ')}`)
  })
  return {
    service,
    stage: get(IStageService),
    showSlide: () => get(ISlideService).triggerSlideMount(),
    /** What the players have told since the last question. */
    tellings: () => told.splice(0),
    isShown: () => elements.map(({ ctrlElement }) => ctrlElement.getElementShow()),
  }
}

test('the groups of a step play one after another', async () => {
  const { service, tellings } = open([fadeIn('a', 'Click'), fadeIn('b', 'After', { delay: seconds(0.5) })])
  expect(await service.playNext()).toBe(true)
  await pass(5000)
  // a runs from 0 to 1000, b waits its delay of 500 and runs from 1500 to 2500. Once b plays, a is
  // told along with it as ended.
  expect(tellings()).toEqual(['0: a playing', '1000: a end', '1500: a end, b playing', '2500: a end, b end'])
  expect(service.getSwitchAnimationIndex()).toEqual({ index: 1 })
  expect(service.getNextPlayDone()).toBe(true)
})

test('the next command ends a running step at once and starts the one after it', async () => {
  const { service, stage, tellings, isShown } = open([fadeIn('a', 'Click'), fadeIn('b', 'After'), fadeIn('c', 'Click')])
  await service.playNext()
  await pass(500)
  tellings()
  expect(await service.playNext()).toBe(true)
  // a and b form the first step, as "After" opens no new one. b hadn't begun yet, but is ended
  // together with a.
  expect(tellings()).toEqual(['500: a end, b end', '500: c playing'])
  expect(isShown()).toEqual([true, true, true])
  // c belongs to the last step, so ending it leaves nothing to start here and the stage turns to
  // the next slide.
  expect(await service.playNext()).toBe(false)
  expect(stage.getCurrSlideIndex()).toBe(1)
  await pass(5000)
  expect(tellings()).toEqual(['500: c end'])
})

test('going back takes steps back one by one, and hides what they had shown', async () => {
  const { service, stage, tellings, isShown } = open([fadeIn('a', 'Click'), fadeIn('b', 'Click')])
  await service.playNext()
  await pass(1000)
  await service.playNext()
  await pass(500)
  tellings()
  // The first call takes back b while it runs, the second takes back a, which had finished. The
  // third finds the first step already reset on the first slide.
  const back = [await service.playPrev(), await service.playPrev(), await service.playPrev()]
  expect(back).toEqual([true, true, false])
  expect(tellings()).toEqual(['1500: b reset', '1500: a reset'])
  expect(isShown()).toEqual([false, false])
  expect(stage.getCurrSlideIndex()).toBe(0)
  expect(service.getPrevPlayDone()).toBe(true)
})

test('an element that vanishes and comes back within a step is there again once the step is taken back', async () => {
  const fadeOut = { type: 'FadeOut', category: 'Disappearance' }
  const { service, isShown } = open([[fadeIn('a', 'Click', fadeOut), fadeIn('b', 'After', { number: 2 })]])
  await service.playNext()
  await pass(3000)
  await service.playPrev()
  // The step is undone from its last effect to its first. In the other order the start of the
  // fade-in, where the element is hidden, would be applied last.
  expect(isShown()).toEqual([true])
})

// The main sequence leaves 20 ms before each round, a trigger leaves none, so two rounds of a
// second end at 2040 and at 2000. The additional first reset of the trigger comes from its own
// `playStep`.
for (const [from, triggerSource, expected] of [
  ['the main sequence', '', ['0: a reset', '20: a playing', '1020: a reset', '1040: a playing', '2040: a end']],
  [
    'a trigger',
    'button',
    ['0: a reset', '0: a reset', '0: a playing', '1000: a reset', '1000: a playing', '2000: a end'],
  ],
] as const)
  test(`an animation of ${from} plays as often as it says`, async () => {
    const { service, tellings } = open([fadeIn('a', 'Click', { repeatBehavior: 2, triggerSource })])
    await pass(0)
    if (triggerSource) service.playTriggerAni(triggerSource)
    else await service.playNext()
    await pass(5000)
    expect(tellings()).toEqual(expected)
  })

test('a preview of all that is asked for again begins anew', async () => {
  const { service, tellings } = open([fadeIn('a', 'Click'), fadeIn('b', 'Click')])
  await pass(0)
  const done = vi.fn()
  service.previewAllSwitchAnimation()
  await pass(500)
  tellings()
  service.previewAllSwitchAnimation(undefined, done)
  // The second preview starts at 500 and takes a second for each of its two steps, so it is done
  // at 2500. This stops at 2400, just short of it.
  await pass(1900)
  expect(done).not.toHaveBeenCalled()
  await pass(100)
  expect(done).toHaveBeenCalledOnce()
  expect(tellings().filter((telling) => telling.includes('playing'))).toEqual(['500: a playing', '1500: b playing'])
})

test('a preview of one effect that is asked for again begins anew', async () => {
  const { service, tellings } = open([fadeIn('a', 'Click')])
  await pass(0)
  const done = vi.fn()
  service.previewElemAnimation('a')
  await pass(500)
  tellings()
  service.previewElemAnimation('a', done)
  await pass(5000)
  // The first "empty" is the running preview being cancelled, the last is the new one finishing a
  // second after its start.
  expect(tellings()).toEqual(['500: a empty', '500: a reset', '500: a playing', '1500: a empty'])
  expect(done).toHaveBeenCalledOnce()
})

test('what a preview of all has hidden shows again when it is stopped', async () => {
  const { service, tellings } = open([fadeIn('a', 'Click'), fadeIn('b', 'Click')])
  await pass(0)
  service.previewAllSwitchAnimation()
  await pass(500)
  tellings()
  service.cancelPreviewAllSwitchAnimation()
  await pass(5000)
  // b was still waiting for its turn, yet it is released with a, and the cancelled run doesn't go
  // on to start it.
  expect(tellings()).toEqual(['500: a empty, b empty'])
})

test('clicks on a trigger play its step, end it early and play it again', async () => {
  const { service, tellings } = open([fadeIn('a', 'Click', { triggerSource: 'button' })])
  const positions: number[] = []
  service.onElemTriggerAni(({ index }) => positions.push(index.button))
  await pass(0)
  for (let click = 0; click < 3; click++) {
    service.playTriggerAni('button')
    await pass(100)
  }
  service.playTriggerAni('nothing')
  // The clicks come at 0, 100 and 200, each before the effect of one second could finish by
  // itself. The unknown trigger adds neither a line nor a position.
  expect(tellings()).toEqual(['0: a reset', '0: a playing', '100: a end', '200: a reset', '200: a playing'])
  expect(positions).toEqual([1, 1, 1])
})

// Below the first step a jump lands on 0, past the last on the end of the last, which counts as 2.
for (const [index, main, trigger] of [
  [-1, 0, 0],
  [1, 1, 1],
  [10, 2, 2],
])
  test(`a jump to step ${index} of two stays within them`, async () => {
    const ofButton = { triggerSource: 'button' }
    const steps = [fadeIn('a', 'Click'), fadeIn('b', 'Click'), fadeIn('c', 'Click', ofButton)]
    const { service } = open([...steps, fadeIn('d', 'Click', ofButton)])
    await pass(0)
    service.gotoSwitchAni(index)
    service.gotoElementAni({ button: index })
    expect(service.getSwitchAnimationIndex()).toEqual({ index: main })
    expect(service.getElementAnimationIndex()).toEqual({ index: { button: trigger } })
    if (index === 10) expect(() => service.playTriggerAni('button')).not.toThrow()
  })

test('a slide that is left while it plays is found at the end of that step', async () => {
  const steps = [fadeIn('a', 'Click'), fadeIn('b', 'After'), fadeIn('c', 'Click')]
  const { service, stage, tellings, isShown } = open(steps)
  await service.playNext()
  stage.jumpSlide(2)
  await pass(5000)
  expect(tellings()).toEqual(['0: a playing', '0: a end, b end'])
  expect(isShown()).toEqual([true, true, true])
  stage.jumpSlide(0)
  // The position stays on step 0 although c is still to come, and it outlasts the visit to the
  // other slide.
  expect(service.getElementAnimationCollection().switch!.playStatus).toEqual({ index: 0, status: 'end' })
})

test('a slide comes with its transition, and then starts by itself what waits for no click', async () => {
  const { service, stage, showSlide, tellings } = open([fadeIn('a', 'After')], {
    transitionKey: 'Fade',
    duration: seconds(0.5),
  })
  const transitions: string[] = []
  service.onSlideAniChange(({ lastSlideId, status, direction }) =>
    transitions.push(`${lastSlideId} ${status} ${direction}`),
  )
  showSlide()
  await pass(600)
  // The transition ends at 500 and the end is announced from a further timer, hence 501.
  expect(tellings()).toEqual(['501: a playing'])
  // The id is blank because no slide comes before the first.
  expect(transitions.splice(0)).toEqual([' playing next', ' end next'])

  await service.playNext()
  await pass(600)
  expect(transitions.splice(0)).toEqual(['slide-1 playing next', 'slide-1 end next'])
  await service.playPrev()
  // The backward transition is still running, so this command ends it and turns the stage forward
  // again instead of playing a step.
  expect(await service.playNext()).toBe(false)
  expect(stage.getCurrSlideIndex()).toBe(1)
  expect(transitions).toEqual(['slide-2 playing prev', 'slide-2 end prev', 'slide-1 playing next'])
})
