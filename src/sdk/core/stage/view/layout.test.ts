import { expect, test } from 'vitest'
import { layOutStage } from './layout'

for (const [name, rotation, expected] of [
  ['a slide smaller than the stage takes its room', 0, { width: 1000, height: 600 }],
  ['a slide on its side needs more height', 90, { width: 1000, height: 900 }],
] as const)
  test(name, () => {
    const { wrap } = layOutStage({ width: 1000, height: 600 }, { width: 900, height: 506.25 }, rotation)
    expect(wrap.width).toBeCloseTo(expected.width)
    expect(wrap.height).toBeCloseTo(expected.height)
  })
