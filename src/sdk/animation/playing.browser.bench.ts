/*
 * Measures how long the next playback command takes, both to the end of the React drawing and to
 * the first running browser animation. For each element count a stage is built, its first step is
 * played and taken back in every round, and the medians of the rounds are reported. The drawing
 * time with one element is the floor for the drawing time with 300.
 */
import { flushSync } from 'react-dom'
import { expect, test } from 'vitest'
import { report } from '../../../tools/benchmark'
import { updateBatcher } from '../kernel/container/updateBatcher'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { testStage } from '../testing/testStage'

const ROUNDS = 40
const FRAME_MS = 1000 / 60

/**
 * For an even count this is the upper of the two middle values: of 40 rounds, the sorted entry at
 * index 20.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]
const runningEffects = () => document.getAnimations().length
const nextFrame = () => new Promise(requestAnimationFrame)

/** Every element appears by a click of its own. The first one is shown and taken back again and again. */
async function stepToAndFro(elementCount: number) {
  const stage = testStage({ slides: 1 })
  const { kernel, show } = stage
  const elements = Array.from({ length: elementCount }, (_, index) => {
    const fadeIn = { id: `a${index}`, type: 'FadeIn', category: 'Appearance', trigger: 'Click', number: index }
    const place = { x: (index % 30) * 40, y: Math.floor(index / 30) * 60 }
    return kernel.addElement({ ...place, animations: [{ ...fadeIn, duration: 10_000_000 }] })
  })
  const service = kernel.get(IAnimationService)
  service.init()
  show()
  await expect.poll(() => document.querySelectorAll('[data-orvu-cursor]').length).toBeGreaterThanOrEqual(elementCount)

  const starts: number[] = []
  const drawings: number[] = []
  let writes = 0
  // Starting a step must write nothing to the models. Going back may do so, which is why the count
  // returns to 0 at the end of a round.
  for (const { data } of elements) data.onStateChange(() => writes++)
  for (let round = 0; round < ROUNDS; round++) {
    await nextFrame()
    const start = performance.now()
    void service.playNext()
    // React would otherwise draw later, outside the measured time.
    flushSync(() => updateBatcher.release())
    drawings.push(performance.now() - start)
    while (runningEffects() === 0) await nextFrame()
    starts.push(performance.now() - start)
    expect(writes).toBe(0)
    await service.playPrev()
    // An effect left over from this round would end the wait of the next one at once and make its
    // start look too fast.
    while (runningEffects() > 0) await nextFrame()
    writes = 0
  }
  stage.close()
  return { start: median(starts), drawing: median(drawings) }
}

test('the next command on a slide of 300 elements', async (context) => {
  const one = await stepToAndFro(1)
  const many = await stepToAndFro(300)
  report(context, { name: 'next command to the running effect', figure: many.start, floor: FRAME_MS, unit: 'ms' })
  report(context, { name: 'status list for 300 elements, drawn', figure: many.drawing, floor: one.drawing, unit: 'ms' })
})
