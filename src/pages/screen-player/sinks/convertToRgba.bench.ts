import { test } from 'vitest'
import { medianMs, report } from '../../../../tools/benchmark'
import { convertToRgba } from './convertToRgba'
import { cutPlane, frameGeometry } from './planarFrame'

test('1080p frame to RGBA', async (context) => {
  const [width, height, chromaWidth, chromaHeight] = [1920, 1080, 960, 540]
  const data = Uint8Array.from({ length: (width * height * 3) / 2 }, (_, index) => (index * 7919) >> 3)
  const frame = {
    format: frameGeometry({ width, height, chromaWidth, chromaHeight }),
    y: cutPlane(data, 0, width, width, height),
    u: cutPlane(data, width * height, chromaWidth, chromaWidth, chromaHeight),
    v: cutPlane(data, (width * height * 5) / 4, chromaWidth, chromaWidth, chromaHeight),
  }
  const pixels = new Int32Array(width * height)
  const copy = new Int32Array(width * height)
  const figure = await medianMs(100, () => convertToRgba(frame, pixels))
  const floor = await medianMs(100, () => copy.set(pixels))
  report(context, { name: '1080p frame to RGBA', figure, floor, unit: 'ms' })
})
