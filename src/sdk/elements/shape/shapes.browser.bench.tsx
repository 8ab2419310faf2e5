import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
import { testKernel } from '../../testing/testKernel'
import { shapePresetOrder, shapePresetTable } from './presets/shapePresets'
import { ShapeComponent } from './ShapeComponent'

const SHAPES = 200
const ROUNDS = 15
const size = { width: 60, height: 40 }

test('200 shapes of all presets are drawn in one go', (context) => {
  const { addElement } = testKernel({ components: [ShapeComponent] })
  const ids = Array.from({ length: SHAPES }, (_, index) => {
    const preset = shapePresetTable[shapePresetOrder[index % shapePresetOrder.length]]
    const place = { x: (index % 20) * 64, y: Math.floor(index / 20) * 60, ...size }
    return addElement({ ...place, path: preset.path?.(size.width, size.height), thickness: 2, ...preset.model(size) })
      .id
  })
  const page = document.body.appendChild(document.createElement('div'))
  const times = Array.from({ length: ROUNDS }, () => {
    const root = createRoot(page)
    const start = performance.now()
    flushSync(() => root.render(ids.map((id) => <ElementContainer key={id} id={id} innerHOC={ElementWrapper} />)))
    // Takes layout in.
    expect(page.querySelectorAll('svg')[SHAPES - 1].getBoundingClientRect().width).toBeGreaterThan(0)
    const ms = performance.now() - start
    root.unmount()
    return ms
  })
  page.remove()
  const figure = times.toSorted((a, b) => a - b)[ROUNDS >> 1]
  report(context, { name: `${SHAPES} shapes`, figure, floor: 1000 / 60, unit: 'ms' })
  expect(figure).toBeLessThan(100)
})
