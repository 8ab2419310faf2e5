import { minBy } from 'lodash-es'
import { cssFontFamily } from '../fonts/cssFontFamily'
import { TextCharVisual } from '../layout/lineRecords'
import { getVisualFontFamily } from '../layout/markerStyles'
import { EditorDefaults } from '../values/constants'
import type { EffectType } from '../values/enums'
import type { EffectArgs } from '../values/textEffects'
import {
  CombineTextEffects,
  CreateTextEffectProperties,
  type EffectChar,
  type EffectGroup,
} from './TextEffectProperties'
import { applyStyle, createElement, type StyleProperties } from './pageElements'

const { Layer } = EditorDefaults

/** The elements that effects are drawn by, from back to front. */
const drawers = [
  { className: 'transform', layer: Layer.Transform },
  { className: 'shadow', layer: Layer.Shadow },
  { className: 'fill', layer: Layer.Fill },
] as const

const drawerOf: Record<EffectType, (typeof drawers)[number]['className']> = {
  Perspective: 'transform',
  Reflection: 'shadow',
  Halo: 'shadow',
  Shadow: 'shadow',
  Frame: 'shadow',
  Fill: 'fill',
}

/** The elements that show a group of chars. `effects` are in their order of priority. */
export function CreateEffectContainer(group: EffectGroup, effects: readonly EffectArgs[]): HTMLElement[] {
  return drawers.flatMap(({ className, layer }) => {
    const drawn = effects.filter((effect) => drawerOf[effect.Type] === className)
    if (!drawn.length) return []

    const properties = drawn.map((effect) => CreateTextEffectProperties(effect, group)).reduce(CombineTextEffects)
    const element = createElement('div', { ...getContainerStyle(group), 'z-index': layer }, className)
    // The element itself is turned in columns, so there its parts are slanted one by one.
    if (className === 'transform' && group.isVertical) {
      BuildChildren(element, group.chars, (text) => {
        const part = createElement('span', { display: 'inline-block', ...properties })
        part.textContent = text
        return part
      })
    } else {
      BuildChildren(element, group.chars, (text) => document.createTextNode(text))
      applyStyle(element, properties)
    }
    return element
  })
}

const sum = (chars: readonly EffectChar[], side: 'Width' | 'Height') =>
  chars.reduce((total, { Bounds }) => total + Bounds![side], 0)

function getContainerStyle({ chars, isVertical }: EffectGroup): StyleProperties {
  const [first] = chars
  const run = first.RunProperty!
  return {
    'font-family': cssFontFamily(getVisualFontFamily(run.FontFamily)),
    'white-space': 'pre',
    'word-break': 'keep-all',
    position: 'absolute',
    'font-size': `${run.FontVariants === 'Normal' ? run.FontSize : run.FontSize / 2}px`,
    'font-style': run.FontStyle,
    'font-weight': run.FontWeight,
    ...(isVertical ? getColumnBox(chars) : getLineBox(chars)),
  }
}

/** How far a slanted last glyph leans out of its box. Fills are clipped to the element, which must cover it. */
function getOverhang(chars: readonly EffectChar[], side: 'Width' | 'Height'): number {
  const { Bounds, ItalicBounds } = chars.at(-1)!
  return isSlanted(chars[0]) && ItalicBounds ? ItalicBounds.Width - Bounds![side] : 0
}

const isSlanted = ({ RunProperty, ItalicBounds }: EffectChar) => RunProperty!.FontStyle === 'Italic' && !!ItalicBounds

function getLineBox(chars: readonly EffectChar[]): StyleProperties {
  return {
    'line-height': `${chars[0].Bounds!.Height}px`,
    width: `${sum(chars, 'Width') + getOverhang(chars, 'Width')}px`,
    // The first one, but in texts that are read from right to left.
    ...getPosition(minBy(chars, (char) => char.Bounds!.X)!),
  }
}

function getColumnBox(chars: readonly EffectChar[]): StyleProperties {
  const [first] = chars
  const { Width, Height } = first.Bounds!
  if (first.IsNeedRotation) {
    return {
      'line-height': `${Width}px`,
      width: `${sum(chars, 'Height') + getOverhang(chars, 'Height')}px`,
      transform: `rotate(90deg) translateY(-${Width}px)`,
      'transform-origin': '0px 0px',
      ...getPosition(first),
    }
  }

  const slanted = isSlanted(first) ? first.ItalicBounds! : null
  return {
    display: 'block',
    'line-height': `${slanted?.Height ?? Width}px`,
    width: `${slanted?.Width ?? Height}px`,
    'font-feature-settings': '"vert"',
    ...getPosition(first, (Width - Height) / 2),
  }
}

/** The marker layer places markers, so that they begin at 0 here. */
function getPosition(char: EffectChar, inset = 0): StyleProperties {
  const { X, Y } = char instanceof TextCharVisual ? char.Bounds : { X: -inset, Y: 0 }
  return { left: `${X + inset}px`, top: `${Y - inset}px` }
}

/** The page spaces the glyphs itself; only tabs have boxes of their own. */
function BuildChildren(element: HTMLElement, chars: readonly EffectChar[], createPart: (text: string) => Node) {
  let text = ''
  const flush = () => {
    if (text) element.append(createPart(text))
    text = ''
  }
  for (const { Text, Bounds } of chars) {
    if (Text === EditorDefaults.Tab) {
      flush()
      element.append(
        createElement('pre', {
          display: 'inline-block',
          'line-height': `${Bounds!.Height}px`,
          width: `${Bounds!.Width}px`,
          outline: 'none',
          margin: 0,
          padding: 0,
        }),
      )
    } else {
      text += Text
    }
  }
  flush()
}
