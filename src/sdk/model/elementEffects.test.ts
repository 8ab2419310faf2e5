/*
 * Checks how flat panel properties are written into a list of effects, that reading and writing
 * back gives equal effects, and where shadows land. The effects come from createEffectData, so the
 * expected numbers rest on its defaults.
 */
import { expect, test } from 'vitest'
import {
  applyEditablePropertyToEffects,
  createEffectData,
  effectsToEditableProperty,
  type Effect,
} from './elementEffects'
import { angleToOffset, getPerspectiveShadowOffset } from './shadowGeometry'

// A row holds the title, the kinds in the list beforehand, the properties applied and the expected
// effects, which name only the fields that matter.
for (const [name, kinds, properties, expected] of [
  [
    'an opacity makes a drop shadow when there is none',
    [],
    { shadowOpacity: 0.7 },
    [{ _type: 'DropShadow', offset: 4, blurRadius: 8, angle: 135, opacity: 0.7 }],
  ],
  [
    'an opacity goes to the perspective shadow that is there',
    ['PerspectiveShadow'],
    { shadowOpacity: 0.7 },
    [{ _type: 'PerspectiveShadow', opacity: 0.7 }],
  ],
  [
    'an angle makes a drop shadow beside a perspective shadow',
    ['PerspectiveShadow'],
    { shadowAngle: 90 },
    [{ _type: 'PerspectiveShadow' }, { _type: 'DropShadow', angle: 90 }],
  ],
  [
    'an empty colour leaves the shadow as it was',
    ['DropShadow'],
    { shadowBrush: '' },
    [{ shadowBrush: { _type: 'ColorBrush', color: '#000000' } }],
  ],
] as const)
  test(name, () => {
    const effects: Effect[] = kinds.map((kind) => createEffectData(kind)!)
    applyEditablePropertyToEffects(effects, properties)
    expect(effects).toMatchObject(expected)
    expect(effects).toHaveLength(expected.length)
  })

test('what the panel reads makes the same effects again', () => {
  const effects: Effect[] = [
    createEffectData('PerspectiveShadow', { shadowBrush: 'red' }),
    createEffectData('Reflection'),
  ]
  const copies: Effect[] = []
  // shadowOffsetY has to go first: it belongs to the perspective shadow alone and so makes one,
  // which the shared properties then find. With shadowBlurRadius first, the empty list would get a
  // drop shadow as well.
  const { shadowOffsetY, ...properties } = effectsToEditableProperty(effects)
  applyEditablePropertyToEffects(copies, { shadowOffsetY, ...properties })
  expect(copies).toEqual(effects)
})

test('shadows fall where their angle points, and touch the lower edge of a turned element', () => {
  expect(angleToOffset(135, 4)).toMatchObject({ x: 3, y: 3 })
  expect(angleToOffset(0, 5)).toMatchObject({ x: 0, y: -5 })
  const shadow = createEffectData('PerspectiveShadow')
  const at = (rotation: number) => getPerspectiveShadowOffset(120, 50, rotation, shadow)
  // Unturned, the height of 50 counts alone: -0.3 * 50 / 2 = -7.5 and (1 - 0.3) * 50 / 2 = 17.5.
  expect(at(0)).toEqual({ x: -7.5, y: 17.5 })
  expect(at(-30)).toEqual(at(30))
  expect(at(200).y).toBeCloseTo(at(20).y)
})
