import type { CSSProperties } from 'react'
import type { Point } from '../../kernel/base/PositionInfo'
import { AnimationOrientation } from '../../kernel/constants/AnimationOrientation'
import { rotatePoint } from '../../kernel/utils/rotation'
import type { Animation } from '../records/AnimationSaveInfoParser'
import { blinds, flatBox, wholeBox } from './clipShapes'
import type { ElementMeasures } from './elementMeasures'

/** The custom properties are what the keyframes in effects.css read. */
type EffectStyle = CSSProperties & Record<`--effect-${string}`, string>
type Run = (element: ElementMeasures, animation: Animation) => EffectStyle

/** How an effect's box looks before, while and after the effect plays. */
export interface ElementEffect {
  reset?: CSSProperties
  playing: Run
  end?: (animation: Animation, measure: () => ElementMeasures) => CSSProperties | undefined
}

export const invisible: CSSProperties = { visibility: 'hidden', opacity: 0 }
const entrance = (playing: Run): ElementEffect => ({ reset: invisible, playing })
const exit = (playing: Run): ElementEffect => ({ playing, end: () => invisible })
const emphasis = (playing: Run): ElementEffect => ({ playing })

const px = (length: number) => `${length}px`

/** Plays keyframes that need the element's size at most. */
const keyframes =
  (animationName: string, style?: CSSProperties): Run =>
  ({ bounding }) => ({
    animationName,
    '--effect-width': px(bounding.width),
    '--effect-height': px(bounding.height),
    ...style,
  })

/** Scales about the middle of the element as it is seen. */
const scaling =
  (animationName: string): Run =>
  ({ bounding: { x, y, width, height } }) => ({
    animationName,
    transformOrigin: `${x + width / 2}px ${y + height / 2}px`,
  })

const clipping = (from: string, to: string, timing = 'linear'): EffectStyle => ({
  animationName: 'effect-clip',
  animationTimingFunction: timing,
  '--effect-from': from,
  '--effect-to': to,
})

export const directions: Record<AnimationOrientation, Point> = {
  [AnimationOrientation.LeftToRight]: { x: 1, y: 0 },
  [AnimationOrientation.RightToLeft]: { x: -1, y: 0 },
  [AnimationOrientation.TopToBottom]: { x: 0, y: 1 },
  [AnimationOrientation.BottomToTop]: { x: 0, y: -1 },
  [AnimationOrientation.LeftTopToRightBottom]: { x: 1, y: 1 },
  [AnimationOrientation.RightTopToLeftBottom]: { x: -1, y: 1 },
  [AnimationOrientation.LeftBottomToRightTop]: { x: 1, y: -1 },
  [AnimationOrientation.RightBottomToLeftTop]: { x: -1, y: -1 },
}

const directionOf = ({ orientation }: Animation): Point => directions[orientation ?? AnimationOrientation.LeftToRight]
const opposite = ({ x, y }: Point): Point => ({ x: -x, y: -y })

/** Just out of the slide on the given side. */
function outsideSlide({ onSlide, slide, groupRotation }: ElementMeasures, side: Point): Point {
  const beyond = (toward: number, start: number, length: number, slideLength: number) =>
    toward === 0 ? 0 : toward > 0 ? slideLength - start : -start - length
  const way = {
    x: beyond(side.x, onSlide.x, onSlide.width, slide.width),
    y: beyond(side.y, onSlide.y, onSlide.height, slide.height),
  }
  return rotatePoint(way, -groupRotation)
}

const besideItself = ({ bounding }: ElementMeasures, side: Point): Point => ({
  x: side.x * bounding.width,
  y: side.y * bounding.height,
})

const moving = (animationName: string, { x, y }: Point): EffectStyle => ({
  animationName,
  '--effect-x': px(x),
  '--effect-y': px(y),
})

/** To the right, unless the orientation says left. */
const hopping =
  (animationName: string): Run =>
  ({ bounding }, { orientation }) => ({
    animationName,
    animationTimingFunction: 'linear',
    '--effect-width': px(orientation === AnimationOrientation.RightToLeft ? -bounding.width : bounding.width),
    '--effect-height': px(bounding.height),
  })

const shakes: Record<string, number> = { Weak: 3, Medium: 6, Strong: 12 }
const turns: Record<string, number> = { Weak: 1, Medium: 2, Strong: 5 }

export const elementEffects: Record<string, ElementEffect> = {
  FadeIn: entrance(keyframes('fadeInAni')),
  DiagonalWipeIn: entrance(({ drawn }, animation) =>
    clipping(flatBox(drawn, opposite(directionOf(animation))), wholeBox(drawn)),
  ),
  TranslateIn: entrance((element, animation) =>
    moving('effect-arrive', outsideSlide(element, opposite(directionOf(animation)))),
  ),
  TranslateFadeIn: entrance((element, animation) =>
    moving('effect-arrive-fading', besideItself(element, opposite(directionOf(animation)))),
  ),
  ScaleIn: entrance(scaling('effect-scale-in')),
  BlindIn: entrance(({ drawn }, { direction }) => ({
    ...clipping(blinds(drawn, direction, false), blinds(drawn, direction, true), 'ease'),
    animationName: 'effect-clip, fadeInAni',
  })),
  RotationFadeIn: entrance(({ width, height, offset }) => ({
    animationName: 'effect-rotate-in',
    transformOrigin: `${width / 2 + offset.x}px ${height / 2 + offset.y}px`,
  })),
  WipeDropIn: entrance(keyframes('effect-drop')),
  InchingScaleIn: entrance(scaling('effect-inching-scale-in')),
  JumpIn: entrance(hopping('effect-jump-in')),
  WhirlFadeIn: entrance(keyframes('WhirlFadeInAni')),
  SpiralScaleIn: entrance(keyframes('SpiralScaleInAni')),

  FadeOut: exit(keyframes('FadeOutAni')),
  DiagonalWipeOut: exit(({ drawn }, animation) => clipping(wholeBox(drawn), flatBox(drawn, directionOf(animation)))),
  TranslateOut: exit((element, animation) => moving('effect-leave', outsideSlide(element, directionOf(animation)))),
  TranslateFadeOut: exit((element, animation) =>
    moving('effect-leave-fading', besideItself(element, directionOf(animation))),
  ),
  ScaleOut: exit(scaling('effect-scale-out')),
  JumpOut: exit(hopping('effect-jump-out')),
  WhirlFadeOut: exit(keyframes('WhirlFadeOutAni')),
  SpiralScaleOut: exit(keyframes('SpiralScaleOutAni')),

  // These two take the magnitude into the name of their keyframes. Without one nothing moves.
  Flicker: emphasis((_, { magnitude }) => ({ animationName: `Flicker-${magnitude}` })),
  Heartbeat: emphasis((_, { magnitude }) => ({ animationName: `Heartbeat-${magnitude}` })),
  Bounce: emphasis((element, { magnitude = 'Medium' }) =>
    keyframes(`effect-bounce-${magnitude}`)(element, {} as Animation),
  ),
  Wave: emphasis(keyframes('waveAni', { animationTimingFunction: 'linear' })),
  Shake: emphasis((_, { magnitude = 'Medium' }) => moving('effect-shake', { x: shakes[magnitude], y: 0 })),
  Reversal: emphasis((_, { magnitude = 'Weak' }) => ({
    animationName: 'effect-turn-over',
    '--effect-angle': `${360 * turns[magnitude]}deg`,
  })),
  Transparency: {
    playing: (_, { end }) => ({
      animationName: 'effect-opacity',
      animationTimingFunction: 'linear',
      '--effect-opacity': String(end),
    }),
    end: ({ end }) => ({ opacity: end }),
  },

  // These three leave the element changed; `LastingEffects` does that when they end.
  RotationEmphasis: emphasis(({ width, height, offset }, { center, end }) => {
    const [x, y] = center ? center.split(',').map(Number) : [width / 2, height / 2]
    return {
      animationName: 'effect-rotate',
      animationTimingFunction: 'linear',
      transformOrigin: `${x + offset.x}px ${y + offset.y}px`,
      '--effect-angle': `${end}deg`,
    }
  }),
  Zoom: {
    playing: (element, { startSize, endSize }) => ({
      ...scaling('effect-zoom')(element, {} as Animation),
      animationTimingFunction: 'linear',
      '--effect-from': String(startSize?.width ?? 1),
      '--effect-to': String(endSize?.width ?? 1),
    }),
    // Mind maps are as large as what is in them, so they can't be given a size.
    end: ({ endSize }, measure) => {
      const element = measure()
      if (element.width > 0) return undefined
      return { ...scaling('none')(element, {} as Animation), scale: String(endSize?.width ?? 1) }
    },
  },
  Curve: emphasis((_, { path }) => alongPath(path)),
  Line: emphasis((_, { path }) => alongPath(path)),
}

/** The path starts from the element's top left corner and doesn't turn the element. */
function alongPath(path = ''): EffectStyle {
  return {
    animationName: 'effect-path',
    animationTimingFunction: 'linear',
    offsetPath: `path("${path}")`,
    offsetRotate: '0deg',
    offsetAnchor: '0 0',
  }
}
