import { expect, test } from 'vitest'
import { cutPlane, frameGeometry, type PlanarFrame } from './planarFrame'
import { SoftwareFrameSink } from './SoftwareFrameSink'

/** A picture of one chroma and the given rows of luma. */
function picture(rows: number[][], [u, v]: number[], display = {}): PlanarFrame {
  const [width, height] = [rows[0].length, rows.length]
  const [chromaWidth, chromaHeight] = [width / 2, height / 2]
  const chroma = (sample: number) =>
    cutPlane(new Uint8Array(chromaWidth * chromaHeight).fill(sample), 0, chromaWidth, chromaWidth, chromaHeight)
  return {
    format: frameGeometry({ width, height, chromaWidth, chromaHeight, ...display }),
    y: cutPlane(Uint8Array.from(rows.flat()), 0, width, width, height),
    u: chroma(u),
    v: chroma(v),
  }
}

function draw(frame: PlanarFrame) {
  const canvas = document.createElement('canvas')
  const sink = new SoftwareFrameSink(canvas)
  sink.drawFrame(frame)
  const context = canvas.getContext('2d')!
  const colourAt = (x: number, y: number) => [...context.getImageData(x, y, 1, 1).data]
  return { canvas, sink, colourAt }
}

test('luma and chroma become colours within their range', () => {
  const grey = draw(
    picture(
      [
        [16, 128],
        [235, 255],
      ],
      [128, 128],
    ),
  )
  expect([grey.colourAt(0, 0), grey.colourAt(1, 0), grey.colourAt(0, 1), grey.colourAt(1, 1)]).toEqual([
    [0, 0, 0, 255],
    [130, 131, 130, 255],
    [255, 255, 254, 255],
    [255, 255, 255, 255],
  ])
  const red = draw(
    picture(
      [
        [81, 81],
        [81, 81],
      ],
      [90, 240],
    ),
  )
  expect(red.colourAt(1, 1)).toEqual([254, 0, 0, 255])
})

test('a large screen is drawn whole in a small player', () => {
  const rows = Array.from({ length: 144 }, () => Array.from({ length: 256 }, (_, x) => (x < 128 ? 16 : 235)))
  const { canvas, sink, colourAt } = draw(picture(rows, [128, 128], { displayWidth: 64, displayHeight: 36 }))
  expect([canvas.width, canvas.height, colourAt(10, 30)[0], colourAt(60, 5)[0]]).toEqual([64, 36, 0, 255])
  sink.clear()
  expect(colourAt(60, 5)).toEqual([0, 0, 0, 0])
})
