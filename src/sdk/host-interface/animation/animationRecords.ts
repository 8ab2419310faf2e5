import { omit, pick, pickBy } from 'lodash-es'
import { directions } from '../../animation/effects/elementEffects'
import { animationAudioList } from '../../animation/records/animationAudioList'
import { elementAnimationList, type ElementAnimationEntry } from '../../animation/records/animationCatalogue'
import type { Animation, AnimationAudio } from '../../animation/records/AnimationSaveInfoParser'
import type { Size } from '../../kernel/base/PositionInfo'
import {
  AnimationEffect,
  AnimationMagnitude,
  AnimationTrigger,
  type AnimationCategory,
} from '../../kernel/constants/animationEnums'
import { AnimationOrientation } from '../../kernel/constants/AnimationOrientation'
import { uuid } from '../../kernel/utils/uuid'

type Fields = Partial<Animation>

/** What a host gives of an animation. Durations are in ticks of 100 ns. */
export interface AnimationProperty extends Omit<Fields, 'animationAudio' | 'startSize' | 'endSize'> {
  /** Of a built-in sound. An empty name and "无" are silence. */
  animationAudio?: { name?: string }
  /** A number counts for both sides. */
  startSize?: Size | number
  endSize?: Size | number
}

/** What an effect adds to what the host gives. */
interface EffectRecipe {
  /** Yields to the host. */
  defaults?: Fields
  /** Of a new animation, whatever the host gives. Takes the size of the element. */
  initial?(element: Size): Fields
  /** Always, whatever the host gives. */
  fixed?(animation: Fields): Fields
  /** The effects that it is put together from, with what each has of its own. */
  parts?(animation: Fields): Record<string, Fields>
}

const accelerating: Fields = { accelerationRatio: 1, decelerationRatio: 0 }
const decelerating: Fields = { accelerationRatio: 0, decelerationRatio: 1 }
const swinging: Fields = { accelerationRatio: 0.3, decelerationRatio: 0.7 }
const swingingBack: Fields = { accelerationRatio: 0.7, decelerationRatio: 0.3 }
const upwards: Fields = { start: 0, end: 1 }
const downwards: Fields = { start: 1, end: 0 }

const formatToSize = (length: number) => ({ _type: 'Size', width: length, height: length })

/** The way back to the element's place from where the movement begins. */
function pathFrom(orientation: AnimationOrientation | undefined, distance: Size): string {
  const direction = directions[orientation!] ?? directions[AnimationOrientation.RightToLeft]
  // Adding 0 makes 0 of -0.
  const [x, y] = [-direction.x * distance.width + 0, -direction.y * distance.height + 0]
  return `M${x},${y}L${x},${y} 0,0`
}

const outsideSlide: Size = { width: 1280, height: 768 }
const nearby: Size = { width: 150, height: 150 }

const lineFromNearby = ({ orientation }: Fields): Fields => ({
  ...decelerating,
  orientation,
  path: pathFrom(orientation, nearby),
})

const appearing: EffectRecipe = { defaults: { ...accelerating, ...upwards } }
const jumping: EffectRecipe = { defaults: { ...accelerating, orientation: AnimationOrientation.LeftToRight } }
const growing: EffectRecipe = {
  defaults: decelerating,
  initial: () => ({ startSize: formatToSize(0), endSize: formatToSize(1) }),
}
const translating: EffectRecipe = {
  defaults: decelerating,
  fixed: ({ orientation }) => ({ path: pathFrom(orientation, outsideSlide) }),
}
const vanishing: EffectRecipe = { defaults: { ...decelerating, ...downwards } }
const moving: EffectRecipe = { defaults: { ...accelerating, ...upwards, magnitude: AnimationMagnitude.Medium } }

/** Effects that aren't listed are what the host gives, and nothing more. */
const recipes: Record<string, EffectRecipe> = {
  FadeIn: appearing,
  InchingScaleIn: appearing,
  SpiralScaleIn: appearing,
  JumpIn: { defaults: { ...jumping.defaults, ...upwards } },
  DiagonalWipeIn: {
    defaults: {
      accelerationRatio: 0,
      decelerationRatio: 0,
      effect: AnimationEffect.In,
      orientation: AnimationOrientation.BottomToTop,
    },
  },
  TranslateIn: translating,
  TranslateFadeIn: {
    fixed: () => decelerating,
    parts: (animation) => ({ FadeIn: {}, Line: lineFromNearby(animation) }),
  },
  ScaleIn: growing,
  BlindIn: growing,
  RotationFadeIn: { ...growing, parts: () => ({ FadeIn: {}, RotationIn: swingingBack }) },
  WhirlFadeIn: { fixed: () => swinging, parts: () => ({ FadeIn: swinging, WhirlIn: swinging }) },
  WipeDropIn: {
    fixed: () => swinging,
    parts: () => ({ DiagonalWipeIn: { ...swinging, orientation: AnimationOrientation.BottomToTop }, Drop: swinging }),
  },

  Line: appearing,
  Wave: moving,
  Flicker: moving,
  Shake: moving,
  Heartbeat: moving,
  Bounce: moving,
  Reversal: moving,
  RotationEmphasis: {
    defaults: { ...accelerating, start: 0, end: 360 },
    initial: ({ width, height }) => ({ center: `${width / 2}, ${height / 2}` }),
  },
  Zoom: { defaults: accelerating },
  Transparency: { defaults: accelerating },

  FadeOut: vanishing,
  SpiralScaleOut: vanishing,
  JumpOut: jumping,
  TranslateOut: translating,
  TranslateFadeOut: {
    defaults: { orientation: AnimationOrientation.BottomToTop },
    fixed: () => decelerating,
    parts: (animation) => ({ FadeOut: { ...accelerating, ...downwards }, Line: lineFromNearby(animation) }),
  },
  WhirlFadeOut: {
    fixed: () => swingingBack,
    parts: () => ({ FadeOut: { ...swingingBack, ...downwards }, WhirlOut: swingingBack }),
  },
}

/** Every effect takes these, beside those that the catalogue lists for it. */
const commonProperties = [
  'accelerationRatio',
  'decelerationRatio',
  'start',
  'end',
  'trigger',
  'triggerSource',
  'orientation',
  'magnitude',
  'startSize',
  'endSize',
  'delay',
  'duration',
  'repeatBehavior',
  'number',
] as const

export function findEffect(type: string): (ElementAnimationEntry & { category: AnimationCategory }) | undefined {
  for (const [category, entries] of Object.entries(elementAnimationList)) {
    const entry = entries.find(({ key }) => key === type)
    if (entry) return { ...entry, category: category as AnimationCategory }
  }
  return undefined
}

function pickFor(type: string, property: AnimationProperty): Fields {
  const names = [...commonProperties, ...(findEffect(type)?.editableProperties ?? [])]
  const given = pickBy(omit(pick(property, names), 'animationAudio'), (value) => value !== undefined)
  for (const name of ['startSize', 'endSize'] as const)
    if (typeof given[name] === 'number') given[name] = formatToSize(given[name])
  return given
}

function formatToAnimationAudio(
  sound: AnimationProperty['animationAudio'],
  previous?: AnimationAudio,
): AnimationAudio | undefined {
  // Hosts give back what they got, which may be a sound of the author's own.
  if (!sound || (previous && sound.name === previous.name)) return previous
  if (!sound.name || sound.name === '无') return undefined
  const builtIn = animationAudioList.find(({ name }) => name === sound.name)
  if (!builtIn) throw new Error('音效不存在')
  return { _type: 'AnimationAudio', name: builtIn.name, source: builtIn.hash }
}

/** A new animation that plays by a click, after all others of its slide. */
export function createAnimation(
  type: string,
  property: AnimationProperty,
  { element, animationOrders }: { element: Size; animationOrders: readonly string[] },
): Animation {
  const { defaults, initial, fixed, parts } = recipes[type] ?? {}
  const animation = {
    _type: 'Animation',
    id: uuid(),
    type,
    category: findEffect(type)?.category,
    trigger: AnimationTrigger.Click,
    triggerSource: '',
    number: animationOrders.length + 1,
    ...defaults,
    ...pickFor(type, property),
    animationAudio: formatToAnimationAudio(property.animationAudio),
    ...initial?.(element),
  } as Animation
  const children = Object.entries(parts?.(animation) ?? {}).map(([part, own]) =>
    formatToChildrenModel(createAnimation(part, { ...property, ...own }, { element, animationOrders })),
  )
  return { ...animation, ...fixed?.(animation), children }
}

/** What the host doesn't give stays as it is. */
export function updateAnimation(stored: Animation, property: AnimationProperty, element: Size): Animation {
  const { fixed, parts } = recipes[stored.type] ?? {}
  const animation = {
    ...stored,
    ...pickFor(stored.type, property),
    animationAudio: formatToAnimationAudio(property.animationAudio, stored.animationAudio),
  }
  const children = Object.entries(parts?.(animation) ?? {}).map(([part, own]) => {
    const storedPart = stored.children?.find(({ type }) => type === part) as Animation | undefined
    const partProperty = { ...property, ...own }
    return formatToChildrenModel(
      storedPart
        ? updateAnimation(storedPart, partProperty, element)
        : createAnimation(
            part,
            { ...animation, animationAudio: property.animationAudio, ...own },
            { element, animationOrders: [] },
          ),
    )
  })
  return { ...animation, ...fixed?.(animation), children }
}

const formatToChildrenModel = (animation: Animation) => omit(animation, ['id', '_name'])

/** Puts an animation in the place of another one in the order of the slide. */
export function takePlaceOf({ id, number, trigger, triggerSource }: Animation, animation: Animation): Animation {
  const place = { number, trigger, triggerSource }
  return { ...animation, ...place, id, children: animation.children.map((part) => ({ ...part, ...place })) }
}
