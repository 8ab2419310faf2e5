import { test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { drawingCost } from '../../testing/drawingCost'
import { testKernel } from '../../testing/testKernel'
import { shapePresetOrder, shapePresetTable } from './presets/shapePresets'
import { ShapeComponent } from './ShapeComponent'

const SHAPES = 200
const size = { width: 60, height: 40 }

test('200 shapes of all presets are drawn in one go', async (context) => {
  const { addElement } = testKernel({ components: [ShapeComponent] })
  const ids = Array.from({ length: SHAPES }, (_, index) => {
    const preset = shapePresetTable[shapePresetOrder[index % shapePresetOrder.length]]
    const place = { x: (index % 20) * 64, y: Math.floor(index / 20) * 60, ...size }
    return addElement({ ...place, path: preset.path?.(size.width, size.height), thickness: 2, ...preset.model(size) })
      .id
  })
  report(context, { name: `${SHAPES} shapes, until they are drawn`, ...(await drawingCost(ids)), unit: 'ms' })
})
