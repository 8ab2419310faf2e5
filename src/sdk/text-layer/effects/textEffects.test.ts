/*
 * Checks that art text keeps its look through storing, and that the shadow controls change the
 * right effect without touching their input. The first tests send a preset through the stored form
 * and ask for its key again. The others run `modifyShadow` on shared collections.
 */
import { describe, expect, test } from 'vitest'
import { SaveInfoConverter } from '../../text-engine/saving/SaveInfoConverter'
import type { EffectArgsCollection } from '../../text-engine/values/textEffects'
import { toEngineEffect, toStoredEffect } from '../textEffectRecords'
import { EffectArgsType, textEffectModifier } from './textEffectModifier'
import { textEffectUtil } from './TextEffectUtil'
import { textShadowPresets } from './textShadowPresets'

/**
 * The full way out and back: save infos, stored records, engine effects, and a collection again.
 */
const stored = (effects: EffectArgsCollection) => {
  const records = effects.ToEffectSaveInfoList().map(toStoredEffect)
  return SaveInfoConverter.ToEffectArgsCollection(records.map((record) => toEngineEffect(record)!))
}

for (const look of ['blueHalo', 'greenFill', 'yellowGradient', 'greenPerspective', 'orangeReflection'])
  test(`art text is still known as ${look} when it was stored`, () => {
    // A value that `Equals` compares and that got lost on the way would give null instead of the
    // key.
    expect(textEffectUtil.GetDefaultEffectKey(stored(textEffectUtil.GetDefaultEffect(look)))).toBe(look)
  })

describe('a control for the shadow', () => {
  const { GenerateShadowEffect } = textEffectUtil
  const perspective = GenerateShadowEffect(textShadowPresets.getTextEffectArgsFromShadowType('PerspectiveDown')!)
  // No preset has this key, so the collection is empty.
  const none = textEffectUtil.GetDefaultEffect('')
  const cases: [
    what: string,
    effects: EffectArgsCollection,
    key: EffectArgsType,
    value: string | number,
    expected: object[],
  ][] = [
    ['colours the shadow that is there', perspective, EffectArgsType.ShadowBrush, 'red', [{ PerspectiveBrush: 'red' }]],
    [
      'adds a shadow where there is none',
      none,
      EffectArgsType.ShadowBlur,
      3,
      [{ ShadowBlur: 3, ShadowDirection: 315 }],
    ],
    [
      'turns a drop shadow only',
      perspective,
      EffectArgsType.ShadowAngle,
      45,
      [{ PerspectiveAngle: 360 }, { ShadowDirection: 45, ShadowDistance: 5 }],
    ],
  ]
  for (const [what, effects, key, value, expected] of cases)
    test(what, () => {
      // `perspective` serves two cases, so a change in place would also leak into the later one.
      const before = effects.Clone()
      const changed = textEffectModifier.modifyShadow(effects, { key, value })
      // Only the named fields are compared, but the number of effects must match: turning the
      // perspective shadow has to leave it at 360 and add a drop shadow.
      expect(changed.AsEnumerable().asArray()).toMatchObject(expected)
      expect(effects.Equals(before)).toBe(true)
    })
})
