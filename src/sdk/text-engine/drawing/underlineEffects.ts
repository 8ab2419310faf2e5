import type { UnderlineRenderData } from '../layout/lineRecords'
import type { Brush } from '../values/brushes'
import type { Rect } from '../values/geometry'
import type { EffectArgs } from '../values/textEffects'
import {
  CreateFillEffect,
  CreateFrameEffectObject,
  CreateHaloEffectData,
  CreateShadowEffectData,
} from './TextEffectProperties'
import { applyStyle, createSvgElement } from './pageElements'

/**
 * The elements that show an underline: one behind with the shadow, halo and frame, and one with the fill. `effects` are
 * in their order of priority.
 */
export function drawUnderlineEffects(
  { Foreground, UnderlineBounds: bounds }: UnderlineRenderData,
  effects: readonly EffectArgs[],
  fillBrush?: Brush | null,
): SVGElement[] {
  const fill = CreateFillEffect(fillBrush ?? Foreground, false)
  const drawn: SVGElement[] = []
  let behind: SVGSVGElement | undefined
  const getBehind = () => {
    if (!behind) drawn.push((behind = createStroke(bounds)))
    return behind
  }

  for (const effect of effects) {
    const opacity = effect.Opacity
    switch (effect.Type) {
      case 'Shadow':
        applyStyle(getBehind(), { opacity, 'box-shadow': CreateShadowEffectData(effect), ...fill })
        break
      case 'Halo':
        applyStyle(getBehind(), { opacity, 'box-shadow': CreateHaloEffectData(effect), ...fill })
        break
      case 'Frame': {
        const { Thinkness, Brush: stroke } = CreateFrameEffectObject(effect)
        const half = Thinkness / 2
        applyStyle(getBehind(), {
          opacity,
          stroke,
          'stroke-width': `${Thinkness}px`,
          left: `${bounds.X - half}px`,
          top: `${bounds.Y - half}px`,
          height: `${bounds.Height + Thinkness}px`,
          width: `${bounds.Width + Thinkness}px`,
          ...fill,
        })
        const rect = getBehind().firstElementChild!
        rect.setAttribute('x', `${half}px`)
        rect.setAttribute('y', `${half}px`)
        break
      }
      case 'Fill': {
        const front = createStroke(bounds)
        applyStyle(front, { ...fill, opacity })
        drawn.push(front)
        break
      }
      case 'Reflection':
      case 'Perspective':
        // They show the letters only.
        break
      default:
        effect satisfies never
    }
  }
  return drawn
}

function createStroke({ X, Y, Width, Height }: Rect): SVGSVGElement {
  const size = { width: `${Width}px`, height: `${Height}px` }
  const svg = createSvgElement('svg', { position: 'absolute', left: `${X}px`, top: `${Y}px`, ...size })
  svg.append(createSvgElement('rect', size))
  return svg
}
