import { normalizeColor } from '../../kernel/utils/colors'

/** Line-like outlines: without text inside, and drawn with their stroke in any case. */
export const lineLikeGeometryTypes: readonly string[] = [
  'FreeLine',
  'Bracket',
  'Brace',
  'LineArrowStartEnd',
  'LineArrowEnd',
  'Line',
  'Custom_PPTX_Line',
  'Custom_PPTX_FreeLine',
]

/** What is added to red, green and blue of each part. Parts beyond the list keep the colour of the shape. */
const partShades: Record<string, number[]> = {
  smilingface: [0, 255, 255, 255],
  scroll: [0, 0, -50, 0, -50],
  fire: [0, 20],
  medal: [0, -50, -50, -50, -50, -50, -50],
  rotationarrow: [0, -50],
  banner: [0, -50, -50, -80, -80],
}

const shapesWithParts = new Set([...Object.keys(partShades), 'rectanglemark'])

export interface ShapePart {
  path: string
  fill: string
}

interface Stroke {
  stroke: string
  strokeWidth: number
}

export function hasParts(shapeType = ''): boolean {
  return shapesWithParts.has(shapeType.toLowerCase())
}

/** Cuts a preset into its parts, which are shades of one colour. */
export function splitShapePath(path: string, shapeType: string, fill: string): ShapePart[] {
  const shades = partShades[shapeType.toLowerCase()] ?? []
  return path
    .split(/(?=M)/i)
    .filter((part) => part.trim() !== '')
    .map((part, index) => ({ path: part, fill: shaded(fill, shades[index] ?? 0) }))
}

/** References to gradients and names of colours stay as they are. */
function shaded(fill: string, shade: number) {
  if (!/^(#|rgba?\()/.test(fill)) return fill
  const { r, g, b, a } = normalizeColor(fill)
  const [red, green, blue] = [r, g, b].map((value) => Math.min(255, Math.max(0, value + shade)))
  return `rgba(${red},${green},${blue},${a})`
}

/** The parts as they are drawn, each with its own fill and stroke. */
export function paintedParts(path: string, shapeType: string, fill: string, { stroke, strokeWidth }: Stroke) {
  const isClosed = /z/i.test(path)
  return splitShapePath(path, shapeType, fill).map((part, index) => {
    const painted = { ...part, stroke, strokeWidth }
    if (shapeType === 'SmilingFace' && isClosed) {
      // In the colour of the face itself nobody would see it smile.
      if (index > 0 && strokeWidth > 0 && stroke !== fill) painted.fill = stroke
      if (index > 2) painted.strokeWidth = 0
    }
    if (shapeType === 'RectangleMark' && index === 1)
      Object.assign(painted, { fill: 'none', stroke: part.fill, strokeWidth: 2 })
    if (painted.strokeWidth === 0 && !lineLikeGeometryTypes.includes(shapeType)) painted.stroke = 'none'
    return painted
  })
}
