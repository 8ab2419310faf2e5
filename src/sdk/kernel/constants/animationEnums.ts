export enum AnimationType {
  None = 'None',
  FadeIn = 'FadeIn',
  DiagonalWipeIn = 'DiagonalWipeIn',
  TranslateIn = 'TranslateIn',
  TranslateFadeIn = 'TranslateFadeIn',
  ScaleIn = 'ScaleIn',
  RandomizedLinesInEffect = 'RandomizedLinesInEffect',
  DissolveInEffect = 'DissolveInEffect',
  BlindIn = 'BlindIn',
  RippleInEffect = 'RippleInEffect',
  RotationFadeIn = 'RotationFadeIn',
  WipeDropIn = 'WipeDropIn',
  InchingScaleIn = 'InchingScaleIn',
  JumpIn = 'JumpIn',
  WhirlFadeIn = 'WhirlFadeIn',
  SpiralScaleIn = 'SpiralScaleIn',
  Drop = 'Drop',
  WhirlIn = 'WhirlIn',
  RotationIn = 'RotationIn',
  Curve = 'Curve',
  Line = 'Line',
  Flicker = 'Flicker',
  Shake = 'Shake',
  Heartbeat = 'Heartbeat',
  Bounce = 'Bounce',
  Wave = 'Wave',
  RotationEmphasis = 'RotationEmphasis',
  Zoom = 'Zoom',
  Reversal = 'Reversal',
  Transparency = 'Transparency',
  FadeOut = 'FadeOut',
  DiagonalWipeOut = 'DiagonalWipeOut',
  TranslateOut = 'TranslateOut',
  TranslateFadeOut = 'TranslateFadeOut',
  ScaleOut = 'ScaleOut',
  RandomizedLinesOutEffect = 'RandomizedLinesOutEffect',
  DissolveOutEffect = 'DissolveOutEffect',
  RippleOutEffect = 'RippleOutEffect',
  JumpOut = 'JumpOut',
  WhirlFadeOut = 'WhirlFadeOut',
  SpiralScaleOut = 'SpiralScaleOut',
}

export enum AnimationCategory {
  /** Hidden until the animation plays. */
  Appearance = 'Appearance',
  /** Hidden after it. */
  Disappearance = 'Disappearance',
  /** Shown all the time. */
  Emphasis = 'Emphasis',
}

export enum AnimationTrigger {
  /** A new step. */
  Click = 'Click',
  /** Together with the animation before it. */
  Before = 'Before',
  /** When the group before it has finished. */
  After = 'After',
}

export enum AnimationDirection {
  Horizontal = 'Horizontal',
  Vertical = 'Vertical',
}

export enum AnimationMagnitude {
  Weak = 'Weak',
  Medium = 'Medium',
  Strong = 'Strong',
}

export enum AnimationEffect {
  In = 'In',
  Out = 'Out',
}

export enum SlideTransitionType {
  None = '',
  Fade = 'Fade',
  SlideTo = 'SlideTo',
  Circle = 'Circle',
  LineReveal = 'LineReveal',
  RandomizedLines = 'RandomizedLines',
  Dissolve = 'Dissolve',
}

/** States of a slide transition. */
export enum AnimationPlayStatus {
  reset = 'reset',
  playing = 'playing',
  end = 'end',
}

/** States of an element's animation. */
export enum ElementAnimationPlayStatus {
  /** While editing: the element as it is, without any effect. */
  empty = 'empty',
  reset = 'reset',
  playing = 'playing',
  end = 'end',
}

export enum AnimationPlayDirection {
  next = 'next',
  prev = 'prev',
}
