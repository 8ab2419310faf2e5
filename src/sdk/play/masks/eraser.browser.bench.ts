import { flushSync } from 'react-dom'
import { test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { updateBatcher } from '../../kernel/container/updateBatcher'
import { IMaskService } from '../../kernel/ids/IMaskService'
import { pointerStage } from '../../testing/pointerStage'

const POINTS = 2000
const box = { x: 100, y: 60, width: 1000, height: 600 }
const word = (index: number) => {
  const [x, y] = [(index % 5) * 200, Math.floor(index / 5) * 100]
  return `M${x},${y} L${x + 90},${y} L${x + 90},${y + 60} L${x},${y + 60}Z`
}
const pointAt = (index: number) => ({ x: 100 + ((index * 7) % 1000), y: 80 + Math.floor((index * 7) / 1000) * 40 })

for (const words of [0, 20])
  test(`erasing with ${words} masked words`, { timeout: 60_000 }, async (context) => {
    const originMaskClipPath = words > 0 ? Array.from({ length: words }, (_, index) => word(index)) : undefined
    const { get, close, elements } = await pointerStage('play', [{ ...box, hasMask: true, originMaskClipPath }])
    const masks = get(IMaskService)
    masks.initMaskMap()

    const costs: number[] = []
    for (let index = 0; index < POINTS; index++) {
      const start = performance.now()
      masks.updatePos(pointAt(index))
      // Without the wait that joins the changes of one turn.
      flushSync(() => updateBatcher.release())
      void document.body.offsetHeight
      costs.push(performance.now() - start)
      if (index % 2) await new Promise(requestAnimationFrame)
    }
    const last = costs.slice(-200).toSorted((a, b) => a - b)[100]

    const svg = document.body.appendChild(document.createElementNS('http://www.w3.org/2000/svg', 'svg'))
    const path = svg.appendChild(document.createElementNS('http://www.w3.org/2000/svg', 'path'))
    const text = elements[0].data.get('maskClipPath')
    const floor = await medianMs(100, () => path.setAttribute('d', `${text}M0 0L${Math.random()} 1Z`))
    svg.remove()
    close()
    report(context, { name: `eraser after ${POINTS} points, ${words} words`, figure: last, floor, unit: 'ms' })
  })
