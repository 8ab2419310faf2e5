import { clamp } from 'lodash-es'
import {
  adjustableStarPath,
  adjustPoint,
  bubblePath,
  curveArrowPath,
  curveRhombusPath,
  fanPath,
  moonPath,
  rectangleMarkPath,
  ROTATION_HEAD,
  rotationArrowPath,
  rotationArrowPoints,
  starFrame,
  trianglePath,
} from '../geometry/adjustablePaths'
import {
  lineIntersection,
  mirrorable,
  mirrorAdjusts,
  pointOnEllipse,
  smallerSide,
  type OutlineGenerator,
  type OutlineInput,
  type Pair,
} from '../geometry/outlinePaths'
import {
  arrowEndPath,
  arrowStartEndPath,
  arrowSwallowPath,
  bracePath,
  bracketPath,
  circleBubblePath,
  flagPath,
  rectangleBubblePath,
  rhomboidPath,
  roundRectanglePath,
  trapezoidPath,
} from '../geometry/presetPath'
import type { Adjust } from '../records/ShapeRecord'

interface AdjustedBox extends OutlineInput {
  adjusts: Adjust[]
}

/** A drag in the element's own unturned frame. */
export interface AdjustDrag extends AdjustedBox {
  /** Of the dragged handle. */
  id: string
  /** Its adjust when the drag began. */
  pressed: Adjust
  /** How far the pointer has come since. */
  dx: number
  dy: number
}

export interface AdjustHandle {
  /** Of the adjust that it changes. */
  id: string
  /** Its middle, from the element's top left corner. */
  x: number
  y: number
}

export interface AdjustablePreset {
  generatePath: OutlineGenerator
  generatePoints(box: AdjustedBox): AdjustHandle[]
  generateAdjust(drag: AdjustDrag): Adjust[]
  /** Keeps the adjusts within what the new size allows. */
  updateAdjustAfterResize?(box: AdjustedBox): Adjust[]
}

type Measures = AdjustedBox & { m: number }
type Scales = Partial<Pick<Adjust, 'scaleX' | 'scaleY'>>

interface Handle {
  place(adjust: Adjust, box: Measures): Pair
  move(drag: AdjustDrag & { m: number }): Scales
}

const EVERY = 'every'

const measured = <Box extends AdjustedBox>(box: Box) => ({ ...box, m: smallerSide(box.w, box.h) })

const changeAdjust = (adjusts: Adjust[], id: string, scales: Scales) =>
  adjusts.map((adjust) => (adjust.id === id ? { ...adjust, ...scales } : adjust))

/** `handles` by the ids of their adjusts, or one for all under `EVERY`. */
function preset(generatePath: OutlineGenerator, handles: Record<string, Handle>): AdjustablePreset {
  const handleOf = (id: string): Handle | undefined => handles[id] ?? handles[EVERY]
  return {
    generatePath,
    generatePoints: (box) =>
      box.adjusts.flatMap((adjust) => {
        const place = handleOf(adjust.id)?.place(adjust, measured(box))
        return place ? { id: adjust.id, x: place[0], y: place[1] } : []
      }),
    generateAdjust: (drag) => changeAdjust(drag.adjusts, drag.id, handleOf(drag.id)?.move(measured(drag)) ?? {}),
  }
}

const atItsPoint: Handle['place'] = ({ scaleX, scaleY }, { w, h }) => [w * scaleX, h * scaleY]

const anywhere: Handle = {
  place: atItsPoint,
  move: ({ pressed, dx, dy, w, h }) => ({ scaleX: pressed.scaleX + dx / w, scaleY: pressed.scaleY + dy / h }),
}

const alongTop = (max: number): Handle => ({
  place: ({ scaleX }, { w }) => [w * scaleX, 0],
  move: ({ pressed, dx, w }) => ({ scaleX: clamp(pressed.scaleX + dx / w, 0, max) }),
})

/** Radius of the corners on the left. */
const leftCorner: Handle = {
  place: ({ scaleX }, { m }) => [m * scaleX, 0],
  move: ({ pressed, dx, m }) => ({ scaleX: clamp(pressed.scaleX + dx / m, 0, 0.5) }),
}

/** Thickness of an arrow's shaft. */
const shaft = (place: Handle['place'], min = 0): Handle => ({
  place,
  move: ({ pressed, dy, h }) => ({ scaleY: clamp(pressed.scaleY + dy / h, min, 0.5) }),
})

/** Length of an arrow's head on the right, which leaves a share of the width to the shaft. */
const head = (tail = 0): Handle => ({
  place: ({ scaleX, scaleY }, { w, h, m }) => [w - m * scaleX, h * scaleY],
  move: ({ pressed, dx, w, m }) => ({ scaleX: clamp(pressed.scaleX - dx / m, 0, ((1 - tail) * w) / m) }),
})

/** How far a bracket bends. Both of its ends need room in the height. */
function bend(generatePath: OutlineGenerator, x: number, share: number): AdjustablePreset {
  const limit = (h: number, m: number) => (share * h) / m
  return {
    ...preset(generatePath, {
      0: {
        place: ({ scaleY }, { w, m }) => [x * w, m * scaleY],
        move: ({ pressed, dy, h, m }) => ({ scaleY: clamp(pressed.scaleY + dy / m, 0, limit(h, m)) }),
      },
    }),
    updateAdjustAfterResize: ({ w, h, adjusts }) =>
      adjusts.map((adjust) => ({ ...adjust, scaleY: clamp(adjust.scaleY, 0, limit(h, smallerSide(w, h))) })),
  }
}

/** Start or end of the arc. */
const onArc: Handle = {
  place: atItsPoint,
  move({ pressed, adjusts, dx, dy, w, h }) {
    const [center, radii] = ['1', '3'].map((id) => adjustPoint({ w, h, adjusts }, id))
    if (!center || !radii) return {}
    const [x, y] = pointOnEllipse(center, radii, [pressed.scaleX * w + dx, pressed.scaleY * h + dy])
    return { scaleX: x / w, scaleY: y / h }
  },
}

const triangle: AdjustablePreset = {
  ...preset(trianglePath, { [EVERY]: alongTop(1) }),
  generateAdjust: ({ pressed, adjusts, dx, w }) =>
    adjusts.map((adjust) => ({ ...adjust, scaleX: clamp(pressed.scaleX + dx / w, 0, 1) })),
}

/** The corner slides on its ray from the centre, between the middle and the edge of the star's tips. */
const starHandle: Handle = {
  place: atItsPoint,
  move({ pressed, adjusts, dy, w, h }) {
    const { corners, center } = starFrame({ w, h })
    const corner = adjustPoint({ w, h, adjusts }, '0')!
    const [, edgeY] = lineIntersection(center, corner, corners[8], corners[0])
    const y = clamp(pressed.scaleY * h + dy, edgeY, h / 2 - 0.5)
    const [x] = lineIntersection(center, corner, [0, y], [w, y])
    return { scaleX: x / w, scaleY: y / h }
  },
}

/** One adjust holds the length of the head and the thickness, each with a handle at the head's base. */
const rotationArrow: AdjustablePreset = {
  generatePath: rotationArrowPath,
  generatePoints(box) {
    if (box.adjusts.length === 0) return []
    const { headBottom, neck } = rotationArrowPoints(box)
    return [
      { id: '0', x: headBottom[0], y: headBottom[1] },
      ...box.adjusts.map(({ id }) => ({ id, x: neck[0], y: neck[1] })),
    ]
  },
  generateAdjust({ id, pressed, adjusts: [first, ...others], dx, dy, w, h }) {
    const scales =
      id === '0'
        ? { scaleX: clamp(pressed.scaleX - dx / w, 0, 0.65) }
        : { scaleY: clamp(pressed.scaleY - (2 * dy) / smallerSide(w, h), 0, ROTATION_HEAD) }
    return [{ ...first, ...scales }, ...others]
  },
}

/** The handle draws the near end of the inner ellipse along; its far end stays, and so does its form. */
const moon: AdjustablePreset = {
  ...preset(moonPath, { 0: anywhere }),
  generateAdjust({ pressed, adjusts, dx, w, h }) {
    const [handle, outerCenter, innerCenter, innerRadii, outerRadii] = adjusts
    const middle = outerCenter.scaleX * w
    const x = clamp(pressed.scaleX * w + dx, (38 / 75) * middle, 1.5 * middle)
    const half = (x - handle.scaleX * w) / 2
    const form = (innerRadii.scaleY * h) / (innerRadii.scaleX * w)
    return [
      { ...handle, scaleX: x / w },
      outerCenter,
      { ...innerCenter, scaleX: innerCenter.scaleX + half / w },
      { ...innerRadii, scaleX: innerRadii.scaleX - half / w, scaleY: innerRadii.scaleY - (half * form) / h },
      outerRadii,
    ]
  },
}

const presets: Record<string, AdjustablePreset> = {
  CurveRhombus: preset(curveRhombusPath, {
    0: leftCorner,
    1: {
      place: ({ scaleX }, { w, m }) => [w - m * scaleX, 0],
      move: ({ pressed, dx, m }) => ({ scaleX: clamp(pressed.scaleX - dx / m, 0, 0.5) }),
    },
  }),
  RoundRectangle: preset(roundRectanglePath, { 0: leftCorner }),
  Fan: preset(fanPath, { 0: onArc, 2: onArc }),
  Triangle: triangle,
  RightTriangle: triangle,
  Rhomboid: preset(rhomboidPath, { [EVERY]: alongTop(1) }),
  Trapezoid: preset(trapezoidPath, { [EVERY]: alongTop(0.5) }),
  ArrowEnd: preset(arrowEndPath, { 0: shaft(atItsPoint), 2: head() }),
  ArrowStartEnd: preset(arrowStartEndPath, {
    1: {
      place: ({ scaleX, scaleY }, { h, m }) => [m * scaleX, h * scaleY],
      move: ({ pressed, dx, w, m }) => ({ scaleX: clamp(pressed.scaleX + dx / m, 0, w / 2 / m) }),
    },
    3: shaft(({ scaleY }, { w, h, m, adjusts }) => [
      w - m * (adjusts.find(({ id }) => id === '1')?.scaleX ?? 0),
      h * scaleY,
    ]),
  }),
  ArrowSwallow: preset(arrowSwallowPath, {
    2: shaft(({ scaleY }, { w, h }) => [0.15 * w, h * scaleY], 0.1),
    4: head(0.15),
  }),
  RectangleBubble: preset(rectangleBubblePath, { 0: alongTop(0.5), 1: anywhere }),
  CircleBubble: preset(circleBubblePath, { [EVERY]: anywhere }),
  RectangleMark: preset(rectangleMarkPath, { [EVERY]: anywhere }),
  Flag: preset(flagPath, {
    [EVERY]: {
      place: ({ scaleX, scaleY }, { w, h }) => [w - w * scaleX, h * scaleY],
      move: ({ pressed, dy, h }) => ({ scaleY: clamp(pressed.scaleY + dy / h, 1 / 6, 5 / 6) }),
    },
  }),
  Bubble: preset(bubblePath, { [EVERY]: anywhere }),
  CurveArrow: preset(curveArrowPath, {
    1: {
      place: ({ scaleX, scaleY }, { w, m }) => [w - m * scaleX, m * scaleY],
      move: ({ pressed, dx, m }) => ({ scaleX: clamp(pressed.scaleX - dx / m, 0, 0.5) }),
    },
    2: {
      place: ({ scaleX, scaleY }, { h, m }) => [m * scaleX, h - m * scaleY],
      move: ({ pressed, dx, m }) => ({ scaleX: clamp(pressed.scaleX + dx / m, 0, 0.5) }),
    },
  }),
  RotationArrow: rotationArrow,
  Star: preset(adjustableStarPath, { 0: starHandle }),
  Bracket: bend(bracketPath, 0, 1 / 2),
  Brace: bend(bracePath, 1 / 2, 1 / 4),
  Moon: moon,
}

/** Lets a preset work on mirrored elements as if they weren't. */
function withMirror({ generatePath, generatePoints, generateAdjust, ...rest }: AdjustablePreset): AdjustablePreset {
  return {
    ...rest,
    generatePath: mirrorable(generatePath),
    generatePoints(box) {
      if (!box.isMirror) return generatePoints(box)
      const points = generatePoints({ ...box, adjusts: mirrorAdjusts(box.adjusts) })
      return points.map((point) => ({ ...point, x: box.w - point.x }))
    },
    generateAdjust(drag) {
      if (!drag.isMirror) return generateAdjust(drag)
      const [pressed] = mirrorAdjusts([drag.pressed])
      return mirrorAdjusts(generateAdjust({ ...drag, pressed, adjusts: mirrorAdjusts(drag.adjusts), dx: -drag.dx }))
    },
  }
}

/** The presets that are reshaped by handles, by their geometry type. */
export const adjustGeneratorRegistry: Readonly<Record<string, AdjustablePreset | undefined>> = Object.fromEntries(
  Object.entries(presets).map(([geometryType, entry]) => [geometryType, withMirror(entry)]),
)
