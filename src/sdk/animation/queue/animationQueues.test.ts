/*
 * Checks how the animations of a slide are split into a main sequence and a queue for each
 * trigger, and how the position of a queue gives its animations their status. Results are
 * flattened into short strings, so that a whole queue can be compared at a glance.
 */
import { expect, test } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import type { Animation } from '../records/AnimationSaveInfoParser'
import { collectSlideAnimations, findSlideAnimation, groupAnimationQueues } from './animationQueues'
import type { AnimationQueue, PlayStatus } from './SlideAnimationCollection'

const animation = (id: string, number: number, trigger: string, triggerSource = '') =>
  ({ id, number, trigger, triggerSource }) as Animation

/**
 * Gives one text for each step. Ids of a group are joined and groups are parted by a space: "AB C"
 * is a step whose first group holds A and B, and whose second holds C.
 */
const ids = ({ queue }: AnimationQueue) =>
  queue.map(({ series }) => series.map((group) => group.map(({ id }) => id).join('')).join(' '))

test('a slide has a main sequence by order number, and a queue for each element that triggers animations', () => {
  testKernel({ config: { editMode: 'play' } })
  const collection = groupAnimationQueues(
    [
      [animation('D', 5, 'Click'), animation('B', 2, 'Before'), animation('X', 1.5, 'Click')],
      [animation('T', 1, 'After', 'button'), animation('A', 1, 'Click'), animation('C', 3, 'After')],
      [animation('E', 5, 'Click')],
    ],
    'slide-1',
  )
  // X is dropped because 1.5 isn't a whole number, and T goes to the queue of its trigger. D and E
  // share the number 5 and keep the order of their elements.
  expect(ids(collection.switch)).toEqual(['AB C', 'D', 'E'])
  expect(collection.elements).toMatchObject({ button: { playStatus: { index: 0, status: 'reset' } } })
  expect(ids(collection.elements.button)).toEqual(['T'])
  expect(findSlideAnimation(collection, 'T')).toMatchObject({ id: 'T' })
  expect(findSlideAnimation(collection, 'X')).toBeUndefined()
})

// The step at the index counts as played only when the status is "end"; while it is "playing", it
// still reads "reset".
for (const [editMode, index, status, expected] of [
  ['play', 1, 'reset', 'end reset reset'],
  ['play', 1, 'playing', 'end reset reset'],
  ['play', 1, 'end', 'end end reset'],
  ['play', 2, 'end', 'end end end'],
  ['edit', 0, 'empty', 'empty empty empty'],
] as [editMode: 'play' | 'edit', index: number, status: PlayStatus, expected: string][])
  test(`of three steps at ${index} "${status}", ${expected}`, () => {
    testKernel({ config: { editMode } })
    const steps = [1, 2, 3].map((number) => animation(String(number), number, 'Click'))
    const collection = groupAnimationQueues([steps], 'slide-1')
    collection.switch.playStatus = { index, status }
    expect(
      collectSlideAnimations(collection)
        .map((entry) => entry.status)
        .join(' '),
    ).toBe(expected)
  })
