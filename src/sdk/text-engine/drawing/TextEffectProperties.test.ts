import { describe, expect, test } from 'vitest'
import { TextCharVisual } from '../layout/lineRecords'
import { type Brush, ColorBrush, GradientStop, LinearGradientBrush } from '../values/brushes'
import { Rect } from '../values/geometry'
import { RunProperty } from '../values/RunProperty'
import {
  FillEffectArgs,
  FrameEffectArgs,
  HaloEffectArgs,
  PerspectiveEffectArgs,
  ReflectionEffectArgs,
  ShadowEffectArgs,
} from '../values/textEffects'
import {
  CombineTextEffects,
  ConvertGradientColor,
  CreateFrameEffectData,
  CreateShadowEffectData,
  CreateTextEffectProperties,
  SetColorOpacity,
} from './TextEffectProperties'

const shadowOf = (fields: Partial<ShadowEffectArgs> = {}) =>
  Object.assign(new ShadowEffectArgs(), {
    ShadowDirection: 315,
    ShadowDistance: 5,
    ShadowBlur: 8,
    ShadowOpacity: 0.4,
    ShadowBrush: '#000000',
    ...fields,
  })

describe('shadows', () => {
  for (const [what, shadow, isTurned, expected] of [
    ['down to the right', {}, false, '3.54px 3.54px 4.8px rgba(0,0,0,0.4)'],
    ['on a char that columns turn', {}, true, '3.54px -3.54px 4.8px rgba(0,0,0,0.4)'],
    ['straight down', { ShadowDirection: 270 }, false, '0px 5px 4.8px rgba(0,0,0,0.4)'],
    ['right behind the text', { ShadowDistance: 0 }, false, '0px 0px 4.8px rgba(0,0,0,0.4)'],
  ] as const) {
    test(what, () => expect(CreateShadowEffectData(shadowOf(shadow), isTurned)).toBe(expected))
  }
})

for (const [colour, opacity, replace, expected] of [
  ['#ff0000', 0.5, false, 'rgba(255,0,0,0.5)'],
  ['rgba(0,0,0,0.5)', 0.4, false, 'rgba(0,0,0,0.2)'],
  ['rgba(0,0,0,0.5)', 0.4, true, 'rgba(0,0,0,0.4)'],
  ['red', 0.5, false, 'rgba(255,0,0,0.5)'],
] as const) {
  test(`${colour} at ${opacity}${replace ? ' exactly' : ''}`, () =>
    expect(SetColorOpacity(colour, opacity, replace)).toBe(expected))
}

test('gradients read stored colours', () => {
  const stops = [
    new GradientStop('#FFFF0000', 0),
    new GradientStop('#800000FF', 1),
    new GradientStop('rgb(1,2,3)', 0.5),
  ]
  expect(ConvertGradientColor(stops)).toBe('rgba(255, 0, 0, 1) 0%,rgba(0, 0, 255, 0.50) 100%,rgb(1,2,3) 50%')
})

describe('the style of a run', () => {
  const styleOf = (
    effect: Parameters<typeof CreateTextEffectProperties>[0],
    char: Partial<TextCharVisual> = {},
    fillBrush: Brush = new ColorBrush('blue'),
  ) =>
    CreateTextEffectProperties(effect, {
      isVertical: false,
      fillBrush,
      chars: [
        Object.assign(new TextCharVisual(), {
          Bounds: Rect.of(0, 0, 20, 46),
          BaseLine: 36,
          TopLine: 10,
          RunProperty: new RunProperty(),
          ...char,
        }),
      ],
    })

  test('a reflection fades out below the text', () => {
    const reflection = new ReflectionEffectArgs()
    Object.assign(reflection, { ReflectionDepth: 0.8, ReflectionDistance: 3 })
    expect(styleOf(reflection)['-webkit-box-reflect']).toBe(
      'below -14px linear-gradient(to bottom,rgba(255,255,255,0) 40%,rgba(255,255,255,0.13) 80%,rgba(255,255,255,1))',
    )
  })

  test('a shadow leaves the mirror image of gradient letters whole', () => {
    const gradient = new LinearGradientBrush({ GradientStops: [] })
    const mirrored = styleOf(new ReflectionEffectArgs(), {}, gradient)
    const shadowed = styleOf(shadowOf(), {}, gradient)
    expect(CombineTextEffects(mirrored, shadowed)['clip-path']).toBe(mirrored['clip-path'])
  })

  for (const [angle, transform] of [
    [90, 'skew(0deg,0deg) scaleY(0.5)'],
    [30, 'skew(60deg,0deg) scaleY(0.5)'],
    [0, 'skew(0deg,0deg) scaleY(0.5)'],
  ] as const) {
    test(`a perspective of ${angle} degrees`, () => {
      const perspective = Object.assign(new PerspectiveEffectArgs(), { PerspectiveAngle: angle, PerspectiveDepth: 0.5 })
      expect(styleOf(perspective)).toMatchObject({ transform, 'transform-origin': '20px 36px' })
    })
  }

  test('a link keeps its colour', () => {
    const fill = new FillEffectArgs()
    fill.FillBrush = new LinearGradientBrush({ GradientStops: [] })
    const link = Object.assign(new RunProperty(), { Hyperlink: 'https://a.test', Foreground: new ColorBrush('green') })
    expect(styleOf(fill, { RunProperty: link })).toEqual({ color: 'green', opacity: 1 })
  })

  test('a frame is at least a pixel wide', () => {
    const frame = Object.assign(new FrameEffectArgs(), { FrameThinkness: 0, FrameBrush: '#000000' })
    expect(CreateFrameEffectData(frame)).toBe('1px rgba(0,0,0,1)')
  })

  test('the shadow lies above the halo', () => {
    const halo = Object.assign(new HaloEffectArgs(), { HaloWeight: 10, HaloColor: '#ff0000', HaloOpacity: 0.5 })
    expect(CombineTextEffects(styleOf(halo), styleOf(shadowOf()))['text-shadow']).toBe(
      '3.54px 3.54px 4.8px rgba(0,0,0,0.4),0px 0px 10px rgba(255,0,0,0.5)',
    )
  })
})
