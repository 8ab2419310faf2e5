import type { Point } from '../../../model/PositionInfo'
import { curvesOf } from './curves'
import type { BrushStyle } from './inkRecords'
import type { InkPiece } from './paintInkChunk'

/** Pictures count up to this size, in pixels. */
const MAX_PRINT_SIZE = 100
/** Between two prints, in slide units. */
const PRINT_DISTANCE = 0.7

interface BrushPrint {
  picture: HTMLCanvasElement
  width: number
  height: number
}

const loadedBrushes = new Map<string, BrushPrint[]>()
const keyOf = ({ urls, color }: BrushStyle) => `${urls.join('')}-${color}`

export const isBrushLoaded = (brush: BrushStyle) => loadedBrushes.has(keyOf(brush))

/** Rejects when one of the pictures can't be loaded. Until it is loaded a brush paints nothing. */
export async function loadBrush(brush: BrushStyle) {
  if (isBrushLoaded(brush)) return
  const pictures = await Promise.all(brush.urls.map(loadPicture))
  const prints = pictures.flatMap((picture) => printOf(picture, brush.color) ?? [])
  loadedBrushes.set(keyOf(brush), prints)
}

async function loadPicture(address: string) {
  const picture = new Image()
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}

/** The picture in the colour of the brush. */
function printOf(picture: HTMLImageElement, color: string): BrushPrint | undefined {
  if (!/^\s*rgba?\(/.test(color)) return undefined
  const { width, height } = picture
  const canvas = document.createElement('canvas')
  canvas.width = Math.min(width, MAX_PRINT_SIZE)
  canvas.height = Math.min(height, MAX_PRINT_SIZE)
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

export function paintPrints(context: CanvasRenderingContext2D, { points, from, style }: InkPiece) {
  const prints = style.brushStyles && loadedBrushes.get(keyOf(style.brushStyles))
  if (!prints?.length) return
  const path = measure()
  for (const { start, corner, end } of curvesOf(points, from)) {
    path.setAttribute('d', `M${text(start)} Q${text(corner)} ${text(end)}`)
    const length = path.getTotalLength()
    // A press without a move leaves one print.
    for (let distance = 0; distance === 0 || distance < length; distance += PRINT_DISTANCE) {
      const { picture, width, height } = prints[Math.round(distance) % prints.length]
      const { x, y } = path.getPointAtLength(distance)
      context.drawImage(picture, x - width / 4, y - height / 4)
    }
  }
}
