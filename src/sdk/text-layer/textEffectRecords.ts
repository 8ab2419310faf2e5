import type { SaveRecord } from '../kernel/base/SaveRecord'
import { colorBrushCreator } from '../model/brushes'
import type { EffectType } from '../text-engine/values/enums'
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

interface StoredForm<Effect extends EffectSaveInfo> {
  read(stored: SaveRecord): Effect
  /** Without the kind. */
  write(effect: Effect): SaveRecord
}

const storedForms: { [Type in EffectType]: StoredForm<Extract<EffectSaveInfo, { type: Type }>> } = {
  Fill: {
    read: ({ fillBrush }) => new FillEffectSaveInfo({ fillBrush: textBrushes.toFill(fillBrush) }),
    write: ({ fillBrush }) => ({ fillBrush: textBrushes.toRecord(fillBrush) }),
  },
  Shadow: {
    read: (stored) => new ShadowEffectSaveInfo({ ...stored, brush: textBrushes.toColor(stored.brush) }),
    write: (effect) => ({ ...fieldsOf(effect), brush: colorBrushCreator(effect.brush) }),
  },
  Frame: {
    read: (stored) => new FrameEffectSaveInfo({ ...stored, frameBrush: textBrushes.toColor(stored.frameBrush) }),
    write: (effect) => ({ ...fieldsOf(effect), frameBrush: colorBrushCreator(effect.frameBrush) }),
  },
  Halo: {
    read: ({ color, opacity, weight }) =>
      new HaloEffectSaveInfo({ haloColor: color, haloOpacity: opacity, haloWeight: weight }),
    write: ({ haloColor, haloOpacity, haloWeight }) => ({ color: haloColor, opacity: haloOpacity, weight: haloWeight }),
  },
  Perspective: {
    read: (stored) => new PerspectiveEffectSaveInfo({ ...stored, brush: textBrushes.toColor(stored.brush) }),
    write: (effect) => ({ ...fieldsOf(effect), brush: colorBrushCreator(effect.brush) }),
  },
  Reflection: {
    read: (stored) => new ReflectionEffectSaveInfo(stored as { opacity?: number }),
    write: (effect) => fieldsOf(effect),
  },
}

/** Of a stored art effect. An unknown kind gives nothing. */
export function toEngineEffect(effect: SaveRecord): EffectSaveInfo | undefined {
  const type = String(effect._type).replace(/^Text/, '')
  return Object.hasOwn(storedForms, type) ? storedForms[type as EffectType].read(effect) : undefined
}

export function toStoredEffect(effect: EffectSaveInfo): SaveRecord {
  const { write } = storedForms[effect.type] as StoredForm<EffectSaveInfo>
  return { _type: `Text${effect.type}`, ...write(effect) }
}

const fieldsOf = ({ type: _type, ...fields }: EffectSaveInfo) => fields
