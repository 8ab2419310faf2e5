import type { ReactElement } from 'react'
import { expect, test } from 'vitest'
import { LinearGradientBrushCreator } from '../../../model/brushes'
import { paintOf } from './ShapePaints'

test('a gradient runs from one end of a straight line to the other', () => {
  const gradient = LinearGradientBrushCreator({ x: 0, y: 0 }, { x: 1, y: 0 }, 1, [{ color: 'red', offset: 0 }])
  const { definition } = paintOf(gradient, 'line', { x: 20, y: 240, width: 400, height: 0 })
  expect((definition as ReactElement).props).toMatchObject({ x1: 20, y1: 240, x2: 420, y2: 240 })
})
