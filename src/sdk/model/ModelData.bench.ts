/*
 * Times a one-field `set`, and a `merge` with its undo, on an element's store. Each is timed
 * beside a floor, the bare work of Immer or of an object spread, and both figures go to the
 * report. Only the first test limits the ratio to the floor; the second checks that the large
 * record keeps its identity.
 */
import { Immer } from 'immer'
import { expect, test } from 'vitest'
import { medianMs, report } from '../../../tools/benchmark'
import { testKernel } from '../testing/testKernel'

/** Enough calls for the clock to see. */
const CALLS = 100

const times = (action: () => void) => () => {
  for (let i = 0; i < CALLS; i++) action()
}
/**
 * A run of 5 ms gives 5 * 1000 / 100 = 50 µs a call.
 */
const inMicroseconds = (ms: number) => (ms * 1000) / CALLS

test('set of one field', async (context) => {
  const { data } = testKernel().addElement({})
  const library = new Immer({ autoFreeze: false })
  let state = data.stateData
  let x = 0

  const figure = await medianMs(
    500,
    times(() => data.set('x', ++x)),
  )
  const floor = await medianMs(
    500,
    times(() => {
      ;[state] = library.produceWithPatches(state, (draft) => {
        draft.x = ++x
      })
    }),
  )
  report(context, {
    name: 'ModelData.set of one field',
    figure: inMicroseconds(figure),
    floor: inMicroseconds(floor),
    unit: 'µs',
  })
  expect(figure).toBeLessThan(2 * floor)
})

test('merge and its undo with a state of 1 MB', async (context) => {
  const { data } = testKernel().addElement({})
  const rows = Array.from({ length: 10_000 }, (_, index) => ({ index, text: 'x'.repeat(60), style: { width: 1 } }))
  data.set('style', { rows })
  const { style } = data.stateData
  let x = 0

  const figure = await medianMs(
    500,
    times(() => {
      // The empty path has no first key, so `applyPatches` takes the patch as one for the state
      // and puts the whole old half back.
      const before = data.stateData
      data.merge({ x: ++x })
      data.applyPatches([{ op: 'replace', path: [], value: before }])
    }),
  )
  const floor = await medianMs(
    500,
    times(() => void { ...data.stateData, x: ++x }),
  )
  report(context, {
    name: 'ModelData.merge and undo with 1 MB',
    figure: inMicroseconds(figure),
    floor: inMicroseconds(floor),
    unit: 'µs',
  })
  expect(data.stateData.style).toBe(style)
})
