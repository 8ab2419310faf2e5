/*
 * Works out where text sits in a shape: how wide it is, its room above and below, and how far it
 * is moved sideways. elementTextPlace unpacks the geometry, presetTextLayout picks a rule by
 * geometry type and lays its result over defaults, and the numbers come back as thickness records.
 * Rules are pure functions of size and adjusts, so nothing is kept between calls.
 */
import type { Size } from '../../../kernel/base/PositionInfo'
import { thicknessOf, type Adjust, type ShapeGeometry, type ShapeTextPlace } from '../records/ShapeRecord'
import { flagPoints } from './presetPath'

interface TextLayout {
  textWidth: number
  textMarginTop: number
  textMarginBottom: number
  /** Moves the text sideways; may be negative. */
  textContainerMarginLeft: number
}

type LayoutRule = (w: number, h: number, adjusts: Adjust[]) => Partial<TextLayout>

const wide = (w: number) => (6 / 7) * w

const narrow: LayoutRule = (w) => ({ textWidth: (3 / 5) * w })
/**
 * The subtraction is only reached from a width of about 23.4 up, so the result stays positive; a
 * width of 140 gives 120.
 */
const boxed: LayoutRule = (w) => ({ textWidth: wide(w) < 20 ? wide(w) : w - 20 })

const rules: Record<string, LayoutRule> = {
  Brace: (w) => ({ textWidth: (5 / 7) * w }),
  CircleBubble: narrow,
  Circle: narrow,
  Polygon: narrow,
  Rhomboid: narrow,
  Rhombus: narrow,
  Trapezoid: narrow,
  CurveRhombus: boxed,
  Rectangle: boxed,
  RectangleMark: boxed,
  RoundRectangle: boxed,
  RectangleBubble: boxed,
  Medal: (_w, h) => ({ textMarginBottom: (33 / 147) * h }),
  Star: (w, h) => ({ textWidth: w / 3, textMarginTop: h / 6 }),
}

/** Without adjusts, these have their text as any other shape. */
const adjustedRules: Record<string, LayoutRule> = {
  // In a mirrored one the first fold lies on the right.
  Banner: (w, h, [first]) => ({ textWidth: w * Math.abs(1 - 2 * first.scaleX), textMarginBottom: first.scaleY * h }),
  RightTriangle: (w, h, [tip]) => ({
    textWidth: 0.4 * w,
    textMarginTop: h / 3,
    textContainerMarginLeft: (tip.scaleX - 0.5) * w,
  }),
  Triangle: (w, h, [tip]) => ({
    textWidth: 0.5 * w,
    textMarginTop: h / 6,
    textContainerMarginLeft: (tip.scaleX - 0.5) * w,
  }),
}

/** On the pennant. */
function flagLayout(w: number, h: number, adjusts: Adjust[], isMirror: boolean): Partial<TextLayout> {
  const points = flagPoints({ w, h, adjusts })
  // An empty result leaves the defaults of presetTextLayout in force.
  if (points.length === 0) return {}
  const [[left], [pole], [base], [tip, tipY]] = points
  const shift = pole - left - (tip - base) / 4
  // With base 10 and tip 100 the text is 60 wide. A tipY above half the height makes the top
  // margin negative.
  return {
    textWidth: (Math.abs(tip - base) * 2) / 3,
    textMarginTop: 2 * (tipY - h / 2),
    textContainerMarginLeft: isMirror ? shift + 10 : 2 * shift,
  }
}

function presetTextLayout(
  geometryType: string,
  w: number,
  h: number,
  adjusts: Adjust[] = [],
  isMirror = false,
): TextLayout {
  // Adjusted rules read the first adjust without a check, so they must not run on an empty list. A
  // Star with adjusts still finds its plain rule.
  const rule = adjusts.length > 0 ? (adjustedRules[geometryType] ?? rules[geometryType]) : rules[geometryType]
  // The spread comes last so that a rule overrides just the fields it returns; an unknown type has
  // no rule and keeps 6/7 of the width.
  return {
    textWidth: wide(w),
    textMarginTop: 0,
    textMarginBottom: 0,
    textContainerMarginLeft: 0,
    ...(geometryType === 'Flag' ? flagLayout(w, h, adjusts, isMirror) : rule?.(w, h, adjusts)),
  }
}

/** How the text lies in a shape of the geometry and size. */
export function elementTextPlace(
  { width, height }: Size,
  geometry: ShapeGeometry | undefined,
  isMirror = false,
): ShapeTextPlace {
  const { geometryType = '', adjusts = undefined } = (geometry ?? {}) as { geometryType?: string; adjusts?: Adjust[] }
  const layout = presetTextLayout(geometryType, width, height, adjusts, isMirror)
  return {
    textWidth: layout.textWidth,
    textMargin: thicknessOf({ top: layout.textMarginTop, bottom: layout.textMarginBottom }),
    textContainerMargin: thicknessOf({ left: layout.textContainerMarginLeft }),
  }
}
