import type { EffectArgs, EffectArgsCollection } from '../../text-engine/values/textEffects'
import { ReflectionType, ShadowType, textShadowPresets } from './textShadowPresets'

/** The settings of shadows and reflections that have a control of their own. */
export enum EffectArgsType {
  ShadowBrush = 'ShadowBrush',
  ShadowBlur = 'ShadowBlur',
  ShadowAngle = 'ShadowAngle',
  ShadowOffset = 'ShadowOffset',
  ShadowOpacity = 'ShadowOpacity',
  ReflectionOpacity = 'ReflectionOpacity',
}

export interface EffectChange {
  key: string
  value: string | number
}

type Field = [type: EffectArgs['Type'], field: string]

/** The first field belongs to the effect that is added to a text without any of these. */
const fields: Record<EffectArgsType, [Field, ...Field[]]> = {
  ShadowBrush: [
    ['Shadow', 'ShadowBrush'],
    ['Perspective', 'PerspectiveBrush'],
  ],
  ShadowBlur: [
    ['Shadow', 'ShadowBlur'],
    ['Perspective', 'PerspectiveBlur'],
  ],
  ShadowOpacity: [
    ['Shadow', 'ShadowOpacity'],
    ['Perspective', 'PerspectiveOpacity'],
  ],
  ShadowAngle: [['Shadow', 'ShadowDirection']],
  ShadowOffset: [['Shadow', 'ShadowDistance']],
  ReflectionOpacity: [['Reflection', 'ReflectionOpacity']],
}

export const textEffectModifier = {
  /** Gives changed effects and leaves the given ones as they are. */
  modifyShadow(effects: EffectArgsCollection, { key, value }: EffectChange): EffectArgsCollection {
    if (!Object.hasOwn(fields, key)) return effects
    const targets = fields[key as EffectArgsType]
    const changed = effects.Clone()
    const present = changed.AsEnumerable().asArray()
    const isFound = targets.map(([type, field]) => {
      const effect = present.find(({ Type }) => Type === type)
      return effect && Object.assign(effect, { [field]: value })
    })
    if (!isFound.some(Boolean)) {
      const [type, field] = targets[0]
      const added =
        type === 'Reflection'
          ? textShadowPresets.getTextEffectArgsFromReflectionType(ReflectionType.Reflection0Pt)
          : textShadowPresets.getTextEffectArgsFromShadowType(ShadowType.DropShadowRightDown)
      changed.Add(Object.assign(added!, { [field]: value }))
    }
    return changed
  },
}
