import { expect, test } from 'vitest'
import { groupAnimationSeries, pickRenderedAnimations, type AnimationEntry } from './animationSteps'

const animation = (name: string, trigger: 'Click' | 'Before' | 'After') => ({ name, trigger })

test('animations play with or after the one before them, whatever their order number', () => {
  const steps = groupAnimationSeries([
    [animation('A', 'After'), animation('B', 'Before'), animation('C', 'After')],
    [animation('D', 'Before'), animation('E', 'Click')],
  ])
  const names = steps.map(({ series }) => series.map((group) => group.map(({ name }) => name).join('')))
  expect(names).toEqual([['AB', 'CD'], ['E']])
})

const entry = (name: string, category: 'Appearance' | 'Emphasis', status: AnimationEntry['status']) => ({
  animationData: { name, category },
  status,
})

for (const [second, shown] of [
  ['reset', 'first'],
  ['playing', 'second'],
] as const)
  test(`an element shows its emphases and the ${shown} of two appearances when the second is ${second}`, () => {
    const entries = [
      entry('first', 'Appearance', 'reset'),
      entry('emphasis', 'Emphasis', 'end'),
      entry('second', 'Appearance', second),
    ]
    expect(pickRenderedAnimations(entries).map(({ animationData }) => animationData.name)).toEqual(['emphasis', shown])
  })
