import type { SaveRecord } from '../kernel/base/SaveRecord'
import { colorBrushCreator } from '../model/brushes'
import {
  FillEffectSaveInfo,
  FrameEffectSaveInfo,
  HaloEffectSaveInfo,
  PerspectiveEffectSaveInfo,
  ReflectionEffectSaveInfo,
  ShadowEffectSaveInfo,
  type EffectSaveInfo,
} from '../text-engine/values/textEffects'
import { textBrushes } from './textBrushes'

/** Of a stored art effect. An unknown kind gives nothing. */
export function toEngineEffect(effect: SaveRecord): EffectSaveInfo | undefined {
  const brush = textBrushes.toColor(effect.brush)
  switch (effect._type) {
    case 'TextFill':
      return new FillEffectSaveInfo({ fillBrush: textBrushes.toFill(effect.fillBrush) })
    case 'TextShadow':
      return new ShadowEffectSaveInfo({ ...effect, brush })
    case 'TextFrame':
      return new FrameEffectSaveInfo({ ...effect, frameBrush: textBrushes.toColor(effect.frameBrush) })
    case 'TextHalo':
      return new HaloEffectSaveInfo({
        haloColor: effect.color,
        haloOpacity: effect.opacity,
        haloWeight: effect.weight,
      })
    case 'TextPerspective':
      return new PerspectiveEffectSaveInfo({ ...effect, brush })
    case 'TextReflection':
      return new ReflectionEffectSaveInfo(effect as { opacity?: number })
    default:
      return undefined
  }
}

export function toStoredEffect(effect: EffectSaveInfo): SaveRecord {
  switch (effect.type) {
    case 'Fill':
      return { _type: 'TextFill', fillBrush: textBrushes.toRecord(effect.fillBrush) }
    case 'Shadow':
      return { _type: 'TextShadow', ...fieldsOf(effect), brush: colorBrushCreator(effect.brush) }
    case 'Frame':
      return { _type: 'TextFrame', ...fieldsOf(effect), frameBrush: colorBrushCreator(effect.frameBrush) }
    case 'Halo':
      return { _type: 'TextHalo', color: effect.haloColor, opacity: effect.haloOpacity, weight: effect.haloWeight }
    case 'Perspective':
      return { _type: 'TextPerspective', ...fieldsOf(effect), brush: colorBrushCreator(effect.brush) }
    case 'Reflection':
      return { _type: 'TextReflection', ...fieldsOf(effect) }
  }
}

const fieldsOf = ({ type: _type, ...fields }: EffectSaveInfo) => fields
