import type { Point } from '../../../kernel/base/PositionInfo'
import { curvesOf } from './curves'
import type { BrushStyle } from './inkRecords'
import type { InkPiece } from './paintInkChunk'

/** Pictures count up to this size, in pixels. */
const MAX_STAMP_SIZE = 100
/** Between two stamps, in slide units. */
const STAMP_DISTANCE = 0.7

interface BrushStamp {
  picture: HTMLCanvasElement
  width: number
  height: number
}

const brushImageCache = new Map<string, BrushStamp[]>()
const keyOf = ({ urls, color }: BrushStyle) => `${urls.join('')}-${color}`

export const isBrushLoaded = (brush: BrushStyle) => brushImageCache.has(keyOf(brush))

/** Rejects when one of the pictures can't be loaded. Until it is loaded a brush paints nothing. */
export async function loadBrush(brush: BrushStyle) {
  if (isBrushLoaded(brush)) return
  const pictures = await Promise.all(brush.urls.map(loadPicture))
  const stamps = pictures.flatMap((picture) => stampOf(picture, brush.color) ?? [])
  brushImageCache.set(keyOf(brush), stamps)
}

async function loadPicture(address: string) {
  const picture = new Image()
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}

/** The picture in the colour of the brush. */
function stampOf(picture: HTMLImageElement, color: string): BrushStamp | undefined {
  if (!/^\s*rgba?\(/.test(color)) return undefined
  const { width, height } = picture
  const canvas = document.createElement('canvas')
  canvas.width = Math.min(width, MAX_STAMP_SIZE)
  canvas.height = Math.min(height, MAX_STAMP_SIZE)
  const context = canvas.getContext('2d')!
  context.drawImage(picture, 0, 0)
  context.globalCompositeOperation = 'source-in'
  context.fillStyle = color
  context.fillRect(0, 0, width, height)
  return { picture: canvas, width, height }
}

/** Measures curves, without ever being shown. */
const measure = () => (measuringPath ??= document.createElementNS('http://www.w3.org/2000/svg', 'path'))
let measuringPath: SVGPathElement | undefined

const text = ({ x, y }: Point) => `${x} ${y}`

export function paintStamps(context: CanvasRenderingContext2D, { allPoints, from, style }: InkPiece) {
  const stamps = style.brushStyles && brushImageCache.get(keyOf(style.brushStyles))
  if (!stamps?.length) return
  const path = measure()
  for (const { start, corner, end } of curvesOf(allPoints, from)) {
    path.setAttribute('d', `M${text(start)} Q${text(corner)} ${text(end)}`)
    const length = path.getTotalLength()
    // A press without a move leaves one stamp.
    for (let distance = 0; distance === 0 || distance < length; distance += STAMP_DISTANCE) {
      const { picture, width, height } = stamps[Math.round(distance) % stamps.length]
      const { x, y } = path.getPointAtLength(distance)
      context.drawImage(picture, x - width / 4, y - height / 4)
    }
  }
}
