import {
  AnimationCategory,
  AnimationDirection,
  AnimationEffect,
  AnimationMagnitude,
  AnimationTrigger,
  type AnimationType,
} from '../../kernel/constants/animationEnums'
import { AnimationOrientation } from '../../kernel/constants/AnimationOrientation'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { FieldsParser, listOfAnyKind, member, nested, number, text } from '../../save-info/FieldsParser'
import type { Link } from '../../save-info/links/links'
import { UriParser } from '../../save-info/links/UriParser'
import { SizeParser } from '../../save-info/values/numberTexts'

/** Sounds when an animation starts. */
export interface AnimationAudio extends SaveRecord {
  _type?: 'AnimationAudio'
  /** Of a built-in sound, or of one of the author's own. */
  name: string
  source?: Link | string
}

/** One animation of one element. Durations are in ticks of 100 ns. */
export interface Animation extends SaveRecord {
  _type?: 'Animation'
  type: AnimationType
  id: string
  /** Its place in the order of the slide. */
  number: number
  category?: AnimationCategory
  trigger?: AnimationTrigger
  orientation?: AnimationOrientation
  direction?: AnimationDirection
  effect?: AnimationEffect
  magnitude?: AnimationMagnitude
  /** Stored id of the element whose click plays it. Empty for the slide's main sequence. */
  triggerSource?: string
  duration: number
  delay: number
  animationAudio?: AnimationAudio
  /** Text when it comes from a file. */
  accelerationRatio?: string | number
  decelerationRatio?: string | number
  center?: string
  start: number
  end: number
  startSize?: { width: number; height: number }
  endSize?: { width: number; height: number }
  /** Where "Curve" and "Line" lead. */
  path?: string
  frequency?: string
  /** How many times the effect plays. */
  repeatBehavior: number
  children: SaveRecord[]
  /** Model id of the element, while playing. */
  targetId?: string
  elementId?: string
}

export class AnimationAudioSaveInfoParser extends FieldsParser {
  static saveName = 'AnimationAudio'
  protected static fields = { name: text, source: nested(UriParser) }
}

export class AnimationSaveInfoParser extends FieldsParser {
  static saveName = 'Animation'
  protected static fields = {
    type: text,
    id: text,
    number: number(0),
    category: member(AnimationCategory),
    trigger: member(AnimationTrigger),
    orientation: member(AnimationOrientation),
    direction: member(AnimationDirection),
    effect: member(AnimationEffect),
    magnitude: member(AnimationMagnitude),
    triggerSource: text,
    duration: number(0),
    delay: number(0),
    animationAudio: nested(AnimationAudioSaveInfoParser),
    accelerationRatio: text,
    decelerationRatio: text,
    center: text,
    start: number(1),
    end: number(0),
    startSize: nested(SizeParser),
    endSize: nested(SizeParser),
    path: text,
    frequency: text,
    repeatBehavior: number(1),
    children: listOfAnyKind,
  }

  static deparse(animation: SaveRecord, options?: ParseOptions) {
    // Ids of this run of the player mean nothing in the file.
    const { targetId: _target, elementId: _element, ...stored } = animation
    return super.deparse(stored, options)
  }
}

export const animationSaveInfoParsers = [AnimationSaveInfoParser, AnimationAudioSaveInfoParser]
