import { expect, test } from 'vitest'
import { paintedParts } from './shapeParts'

const blue = 'rgba(54,125,218,1)'

for (const [stroke, eyes] of [
  ['rgba(0,0,0,1)', 'rgba(0,0,0,1)'],
  [blue, 'rgba(255,255,255,1)'],
])
  test(`a blue face with lines of ${stroke} has eyes of ${eyes}`, () => {
    const [face, eye] = paintedParts('M0 0L9 9zM1 1L2 2z', 'SmilingFace', blue, { stroke, strokeWidth: 3 })
    expect([face.fill, eye.fill]).toEqual([blue, eyes])
  })
