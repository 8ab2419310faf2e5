/** What each text effect is in CSS. */
import tinycolor from 'tinycolor2'
import type { MarkerCharVisual, TextCharVisual } from '../layout/lineRecords'
import type { Brush, GradientStop } from '../values/brushes'
import { ahexColorFormat, ahexFormat } from '../values/colours'
import type {
  EffectArgs,
  FillEffectArgs,
  FrameEffectArgs,
  HaloEffectArgs,
  PerspectiveEffectArgs,
  ReflectionEffectArgs,
  ShadowEffectArgs,
} from '../values/textEffects'
import { cssUrl, type StyleProperties } from './pageElements'

export type EffectChar = TextCharVisual | MarkerCharVisual

/** Chars that effects draw as one piece. */
export interface EffectGroup {
  readonly chars: readonly EffectChar[]
  readonly isVertical: boolean
  readonly fillBrush?: Brush | null
}

export function CreateTextEffectProperties(effect: EffectArgs, group: EffectGroup): StyleProperties {
  const [char] = group.chars
  switch (effect.Type) {
    case 'Fill':
      return CreateFillEffectProperties(effect, char)
    case 'Shadow':
      return { ...textFill(effect, group), 'text-shadow': CreateShadowEffectData(effect, char.IsNeedRotation) }
    case 'Halo':
      return { ...textFill(effect, group), 'text-shadow': CreateHaloEffectData(effect) }
    case 'Frame':
      return { ...textFill(effect, group), '-webkit-text-stroke': CreateFrameEffectData(effect) }
    case 'Reflection':
      return CreateReflectionEffectProperties(effect, group, textFill(effect, group))
    case 'Perspective':
      return CreatePerspectiveEffectProperties(effect, group)
  }
}

/** Later effects win, but every shadow stays, the latest one on top, and so does the room for a mirror image. */
export function CombineTextEffects(base: StyleProperties, more: StyleProperties): StyleProperties {
  const shadows = [more['text-shadow'], base['text-shadow']].filter(Boolean)
  return {
    ...base,
    ...more,
    ...(shadows.length && { 'text-shadow': shadows.join() }),
    ...('-webkit-box-reflect' in base && 'clip-path' in base && { 'clip-path': base['clip-path'] }),
  }
}

/** Gradients run from top to bottom and pictures repeat, whatever else the brush says. */
export function CreateFillEffect(brush?: Brush | null, forText = true): StyleProperties {
  const colour = forText ? 'color' : 'fill'
  // The inset keeps the edge of the background from showing beside the glyphs.
  const clip = forText && { '-webkit-background-clip': 'text', 'background-clip': 'text', 'clip-path': 'inset(1px)' }
  switch (brush?.Type) {
    case 'ColorBrush':
      return { [colour]: brush.Color }
    case 'LinearGradientBrush':
      return {
        'background-image': `linear-gradient(${ConvertGradientColor(brush.GradientStops)})`,
        [colour]: 'transparent',
        'background-color': 'rgb(0,0,0)',
        ...clip,
      }
    case 'ImageBrush':
      return {
        'background-image': cssUrl(brush.Source),
        [colour]: 'transparent',
        'background-repeat': 'repeat',
        ...clip,
      }
    default:
      return {}
  }
}

/** A link keeps its colour. */
function CreateFillEffectProperties({ Opacity, FillBrush }: FillEffectArgs, { RunProperty }: EffectChar) {
  const brush = RunProperty?.Hyperlink ? RunProperty.Foreground : (FillBrush ?? RunProperty?.Foreground)
  return { opacity: Opacity, ...CreateFillEffect(brush) }
}

function textFill({ Opacity }: EffectArgs, { chars, fillBrush }: EffectGroup): StyleProperties {
  const foreground = chars[0].RunProperty?.Foreground
  const brush = fillBrush ?? (foreground?.Type === 'ColorBrush' ? foreground : null)
  return { ...CreateFillEffect(brush), opacity: Opacity }
}

/** Direction 0 points to the right and 90 up, also on chars that columns turn. */
export function CreateShadowEffectObject(shadow: ShadowEffectArgs, isTurned = false) {
  const { ShadowBrush, ShadowOpacity, Opacity, ShadowDirection, ShadowDistance, ShadowBlur } = shadow
  const angle = ((ShadowDirection + (isTurned ? 90 : 0)) * Math.PI) / 180
  return {
    OffsetX: toHundredths(ShadowDistance * Math.cos(angle)),
    OffsetY: toHundredths(-ShadowDistance * Math.sin(angle)),
    Blur: 0.6 * ShadowBlur,
    Brush: SetColorOpacity(ShadowBrush, ShadowOpacity * Opacity),
  }
}

const toHundredths = (length: number) => Math.floor(100 * length + 0.5) / 100 || 0

export function CreateShadowEffectData(shadow: ShadowEffectArgs, isTurned = false): string {
  const { OffsetX, OffsetY, Blur, Brush } = CreateShadowEffectObject(shadow, isTurned)
  return `${OffsetX}px ${OffsetY}px ${Blur}px ${Brush}`
}

export function CreateHaloEffectData({ HaloWeight, HaloColor, HaloOpacity, Opacity }: HaloEffectArgs): string {
  return `0px 0px ${HaloWeight}px ${SetColorOpacity(HaloColor, HaloOpacity * Opacity)}`
}

/** The opacity of the run is on the element already. */
export function CreateFrameEffectObject({ FrameThinkness, FrameBrush, FrameOpacity }: FrameEffectArgs) {
  return { Thinkness: FrameThinkness || 1, Brush: SetColorOpacity(FrameBrush, FrameOpacity) }
}

export function CreateFrameEffectData(frame: FrameEffectArgs): string {
  const { Thinkness, Brush } = CreateFrameEffectObject(frame)
  return `${Thinkness}px ${Brush}`
}

/** Upright chars of columns mirror to the left. */
function CreateReflectionEffectProperties(
  reflection: ReflectionEffectArgs,
  { chars, isVertical }: EffectGroup,
  fill: StyleProperties,
): StyleProperties {
  const [{ TopLine, Bounds, IsNeedRotation }] = chars
  const { Opacity, ReflectionOpacity, ReflectionDepth, ReflectionDistance } = reflection
  const isLeft = isVertical && !IsNeedRotation
  const distance = 2 * ReflectionDistance - 2 * TopLine + (isLeft ? Bounds!.Width - Bounds!.Height : 0)
  const stops = [
    `rgba(255,255,255,0) ${100 * Math.max(0, ReflectionDepth - 0.4)}%`,
    `rgba(255,255,255,${0.13 * ReflectionOpacity}) ${100 * Math.max(0.4, ReflectionDepth)}%`,
    `rgba(255,255,255,${ReflectionOpacity})`,
  ]
  const [side, direction] = isLeft ? ['left', 'to left'] : ['below', 'to bottom']
  // What clips the fill of the text must not reach its mirror image, which lies outside of the element.
  const clip = isLeft ? 'inset(1px 1px 1px -200%)' : 'inset(1px 1px -200% 1px)'
  return {
    ...fill,
    ...('clip-path' in fill && { 'clip-path': clip }),
    opacity: Opacity * ReflectionOpacity,
    '-webkit-box-reflect': `${side} ${distance}px linear-gradient(${direction},${stops.join()})`,
  }
}

/** A slanted copy that lies on the baseline and is scaled towards it. */
function CreatePerspectiveEffectProperties(perspective: PerspectiveEffectArgs, { chars, isVertical }: EffectGroup) {
  const [{ TopLine, BaseLine, Bounds, IsNeedRotation }] = chars
  const slant = 90 - perspective.PerspectiveAngle
  // A skew by a right angle has no finite picture.
  const skew = slant % 90 === 0 ? 0 : slant
  const isUpright = isVertical && !IsNeedRotation
  const origin = isUpright
    ? [TopLine - (Bounds!.Width - Bounds!.Height) / 2, 0]
    : [chars.reduce((sum, char) => sum + (isVertical ? char.Bounds!.Height : char.Bounds!.Width), 0), BaseLine]
  const transform = isUpright ? `skew(0deg,${-skew || 0}deg) scaleX` : `skew(${skew}deg,0deg) scaleY`
  return {
    transform: `${transform}(${perspective.PerspectiveDepth})`,
    opacity: perspective.Opacity * perspective.PerspectiveOpacity,
    color: perspective.PerspectiveBrush,
    filter: `blur(${0.6 * perspective.PerspectiveBlur}px)`,
    'transform-origin': origin.map((place) => `${place}px`).join(' '),
  }
}

/** The stops of a CSS gradient. Stored colours have their alpha first. */
export function ConvertGradientColor(gradientStops: Iterable<GradientStop>): string {
  return Array.from(
    gradientStops,
    ({ Color, Offset }) => `${ahexFormat(ahexColorFormat(Color))} ${100 * Offset}%`,
  ).join()
}

/** The alpha of the colour itself stays in it, unless `replace` is set. */
export function SetColorOpacity(colour: string, opacity: number, replace = false): string {
  const { r, g, b, a } = tinycolor(colour).toRgb()
  return `rgba(${r},${g},${b},${replace ? opacity : a * opacity})`
}
