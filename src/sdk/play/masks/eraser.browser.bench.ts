import { expect, test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { IMaskService } from '../../kernel/ids/IMaskService'
import { pointerStage } from '../../testing/pointerStage'
import { eraserPath } from './eraserPath'

const POINTS = 2000
const box = { x: 100, y: 60, width: 1000, height: 600 }
const word = (index: number) => {
  const [x, y] = [(index % 5) * 200, Math.floor(index / 5) * 100]
  return `M${x},${y} L${x + 90},${y} L${x + 90},${y + 60} L${x},${y + 60}Z`
}

for (const words of [0, 20])
  test(`erasing with ${words} masked words`, { timeout: 60_000 }, async (context) => {
    const originMaskClipPath = words > 0 ? Array.from({ length: words }, (_, index) => word(index)) : undefined
    const { get, close, elements } = await pointerStage('play', [{ ...box, hasMask: true, originMaskClipPath }])
    const masks = get(IMaskService)
    masks.initMaskMap()
    const pointAt = (index: number) => ({ x: 100 + ((index * 7) % 1000), y: 80 + Math.floor((index * 7) / 1000) * 40 })

    const costs: number[] = []
    for (let index = 0; index < POINTS; index++) {
      const start = performance.now()
      masks.updatePos(pointAt(index))
      // Views are drawn in a task of their own.
      await new Promise((resolve) => setTimeout(resolve))
      void document.body.offsetHeight
      costs.push(performance.now() - start)
    }
    const last = costs.slice(-200).toSorted((a, b) => a - b)[100]
    const floor = await medianMs(200, () => eraserPath([pointAt(1), pointAt(2)], box, 0))
    report(context, { name: `eraser after ${POINTS} points, ${words} words`, figure: last, floor, unit: 'ms' })
    expect(elements[0].data.get('maskClipPath')).not.toBe('')
    close()
    expect(last).toBeLessThan(8)
  })
