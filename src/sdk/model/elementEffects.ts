/*
 * Converts between a list of effects and the flat record of the property panel, and fills in
 * defaults for how media elements play. Reading merges the effects into one record through
 * propertiesOf; writing looks up each property in effectProperties, finds or makes the effect it
 * belongs to and sets the field there. Both shadow kinds share some property names, so the order
 * of the effects and of the properties decides which shadow is read or written.
 */
import { colorBrushCreator, LinearGradientBrushCreator, type ColorBrush, type LinearGradientBrush } from './brushes'

export interface Matrix {
  _type: 'Matrix'
  m11: number
  m12: number
  m21: number
  m22: number
  offsetX: number
  offsetY: number
}

export interface DropShadow {
  _type: 'DropShadow'
  offset: number
  opacity: number
  blurRadius: number
  /** Degrees: 0 points up, 90 to the right. */
  angle: number
  shadowBrush: ColorBrush
}

export interface PerspectiveShadow {
  _type: 'PerspectiveShadow'
  offsetY: number
  opacity: number
  blurRadius: number
  shadowBrush: ColorBrush
  shadowMatrix: Matrix
}

export interface Reflection {
  _type: 'Reflection'
  offsetY: number
  opacity: number
  opacityMask: LinearGradientBrush
}

/** Read and written back, never drawn. */
export interface Glow {
  _type: 'Glow'
  color: string
  opacity: number
  blurRadius: number
}

export interface Mirror {
  _type: 'Mirror'
}

export type Effect = DropShadow | PerspectiveShadow | Reflection | Glow | Mirror
export type EffectType = Effect['_type']

/** The effects as the property panel sees them: one flat record. */
export interface EffectEditableProperty {
  shadowBlurRadius?: number
  shadowOffset?: number
  shadowOpacity?: number
  shadowAngle?: number
  /** A colour text. */
  shadowBrush?: string
  shadowOffsetY?: number
  /**
   * Entries left out stay missing, since toMatrix adds only the tag and no defaults.
   */
  shadowMatrix?: Partial<Matrix>
  reflectionOffsetY?: number
  reflectionOpacity?: number
  reflectionOpacityMask?: LinearGradientBrush
}

/** How a media element plays. */
export interface BehaviorEditableProperty {
  isAutoPlay: boolean
  isLoopPlay: boolean
  isCrossSlidePlay: boolean
  stopPlayPageNumber: number
}

export interface ElementBehavior extends BehaviorEditableProperty {
  _type: 'ElementBehavior'
}

/**
 * Flattens and slants: a point 10 below the centre goes to x = 0.3 * 10 = 3 and y = 0.3 * 10 = 3,
 * while points at the centre's height stay where they are.
 */
const defaultMatrix: Matrix = { _type: 'Matrix', m11: 1, m12: 0, m21: 0.3, m22: 0.3, offsetX: 0, offsetY: 0 }

/** Shows the lowest fifth of the element, which fades with the distance. */
const defaultMask: LinearGradientBrush = LinearGradientBrushCreator({ x: 0, y: 0 }, { x: 0, y: 1 }, 1, [
  { color: 'rgba(0,0,0,0)', offset: 0.8 },
  { color: 'rgba(0,0,0,1)', offset: 1 },
])

/** A new effect; what `properties` leave open starts from the defaults. Nothing for the other kinds. */
export function createEffectData(type: 'DropShadow', properties?: EffectEditableProperty): DropShadow
export function createEffectData(type: 'PerspectiveShadow', properties?: EffectEditableProperty): PerspectiveShadow
export function createEffectData(type: 'Reflection', properties?: EffectEditableProperty): Reflection
export function createEffectData(type: string, properties?: EffectEditableProperty): Effect | undefined
/**
 * Defaults apply only to null and undefined, so an opacity or offset of 0 is kept. The two shadow
 * kinds read the same names but start from different values, for example an opacity of 0.45
 * against 0.3.
 */
export function createEffectData(type: string, properties: EffectEditableProperty = {}): Effect | undefined {
  switch (type) {
    case 'DropShadow':
      return {
        _type: 'DropShadow',
        offset: properties.shadowOffset ?? 4,
        opacity: properties.shadowOpacity ?? 0.45,
        blurRadius: properties.shadowBlurRadius ?? 8,
        angle: properties.shadowAngle ?? 135,
        shadowBrush: colorBrushCreator(properties.shadowBrush ?? '#000000'),
      }
    case 'PerspectiveShadow':
      return {
        _type: 'PerspectiveShadow',
        offsetY: properties.shadowOffsetY ?? 0,
        opacity: properties.shadowOpacity ?? 0.3,
        blurRadius: properties.shadowBlurRadius ?? 20,
        shadowBrush: colorBrushCreator(properties.shadowBrush ?? '#000000'),
        shadowMatrix: toMatrix(properties.shadowMatrix ?? defaultMatrix),
      }
    case 'Reflection': {
      const mask = properties.reflectionOpacityMask ?? defaultMask
      // The mask is rebuilt even when it is the default one, so that reflections don't share
      // points and stops with each other or with the caller.
      return {
        _type: 'Reflection',
        offsetY: properties.reflectionOffsetY ?? 0,
        opacity: properties.reflectionOpacity ?? 0.3,
        opacityMask: LinearGradientBrushCreator(mask.startPoint, mask.endPoint, mask.opacity, mask.gradientStops),
      }
    }
  }
}

/**
 * Makes a new object, which keeps defaultMatrix and the caller's matrix apart from the one stored
 * in the effect.
 */
function toMatrix(matrix: Partial<Matrix>): Matrix {
  return { _type: 'Matrix', ...matrix } as Matrix
}

/** A later effect wins where two set the same property. */
export function effectsToEditableProperty(effects: readonly Effect[] = []): EffectEditableProperty {
  const properties: EffectEditableProperty = {}
  // With a drop shadow followed by a perspective shadow, both as created by default, shadowOpacity
  // ends as 0.3 and not 0.45, while shadowAngle stays 135 because only the drop shadow sets it.
  for (const effect of effects) Object.assign(properties, propertiesOf(effect))
  return properties
}

/**
 * The matrix and the mask are handed out as the effect's own objects, so changing them in place
 * changes the effect too.
 */
function propertiesOf(effect: Effect): EffectEditableProperty {
  switch (effect._type) {
    case 'DropShadow':
      return {
        shadowBlurRadius: effect.blurRadius,
        shadowOffset: effect.offset,
        shadowOpacity: effect.opacity,
        shadowAngle: effect.angle,
        shadowBrush: effect.shadowBrush?.color,
      }
    case 'PerspectiveShadow':
      return {
        shadowBlurRadius: effect.blurRadius,
        shadowOffsetY: effect.offsetY,
        shadowOpacity: effect.opacity,
        shadowBrush: effect.shadowBrush?.color,
        shadowMatrix: effect.shadowMatrix,
      }
    case 'Reflection':
      return {
        reflectionOffsetY: effect.offsetY,
        reflectionOpacity: effect.opacity,
        reflectionOpacityMask: effect.opacityMask,
      }
    // Glow and mirror have no editable properties. They stay in the list untouched, since writing
    // reaches only the kinds named in effectProperties.
    default:
      return {}
  }
}

/**
 * The order matters: the drop shadow stands first, so it is the kind made when a shared property
 * finds no shadow.
 */
const anyShadow: EffectType[] = ['DropShadow', 'PerspectiveShadow']

/** Which effects a property belongs to (the first kind is made when there is none), and under which name. */
const effectProperties: Record<keyof EffectEditableProperty, { of: EffectType[]; field: string }> = {
  shadowBlurRadius: { of: anyShadow, field: 'blurRadius' },
  shadowOpacity: { of: anyShadow, field: 'opacity' },
  shadowBrush: { of: anyShadow, field: 'shadowBrush' },
  shadowAngle: { of: ['DropShadow'], field: 'angle' },
  shadowOffset: { of: ['DropShadow'], field: 'offset' },
  shadowOffsetY: { of: ['PerspectiveShadow'], field: 'offsetY' },
  shadowMatrix: { of: ['PerspectiveShadow'], field: 'shadowMatrix' },
  reflectionOffsetY: { of: ['Reflection'], field: 'offsetY' },
  reflectionOpacity: { of: ['Reflection'], field: 'opacity' },
  reflectionOpacityMask: { of: ['Reflection'], field: 'opacityMask' },
}

export const effectPropertyNames = Object.keys(effectProperties) as (keyof EffectEditableProperty)[]

/** Writes the properties into the list in place, adding the effects that they need. Other keys are skipped. */
export function applyEditablePropertyToEffects(effects: Effect[], properties: EffectEditableProperty) {
  // Properties are applied in the order of their keys, and an effect made for one is there for the
  // next. On an empty list, shadowOpacity before shadowMatrix gives two shadows, the other way
  // round only a perspective shadow.
  for (const [name, value] of Object.entries(properties)) {
    // Looks at own keys only, so that an inherited name such as toString isn't taken for a
    // property.
    if (!Object.hasOwn(effectProperties, name)) continue
    const { of, field } = effectProperties[name as keyof EffectEditableProperty]
    // Takes the first match in the list, so with both shadows present a shared property changes
    // only the earlier one.
    let effect = effects.find(({ _type }) => of.includes(_type))
    if (!effect) {
      // Gets all the properties, so the new effect starts with the other values meant for it. The
      // first kind in each table entry is one that createEffectData can make, hence the assertion.
      effect = createEffectData(of[0], properties)!
      effects.push(effect)
    }
    const fields = effect as unknown as Record<string, unknown>
    // A field that the effect doesn't have is left out, not added.
    if (fields[field] === undefined || fields[field] === null) continue
    // The matrix is copied and a colour text is wrapped in a brush, while other values, the mask
    // among them, are stored as given. An empty colour keeps the present brush.
    if (field === 'shadowMatrix') fields[field] = toMatrix(value as Partial<Matrix>)
    else if (field !== 'shadowBrush') fields[field] = value
    else if (value) fields[field] = colorBrushCreator(value as string)
  }
}

export function elementBehaviorToEditableProperty(
  behavior?: Partial<BehaviorEditableProperty> | null,
): BehaviorEditableProperty {
  // Null and undefined both give the full set of defaults. Picking the four fields by name also
  // drops whatever else the object carries, such as the tag of an ElementBehavior.
  const { isAutoPlay, isLoopPlay, isCrossSlidePlay, stopPlayPageNumber } = behavior ?? {}
  return {
    isAutoPlay: isAutoPlay ?? false,
    isLoopPlay: isLoopPlay ?? false,
    isCrossSlidePlay: isCrossSlidePlay ?? false,
    stopPlayPageNumber: stopPlayPageNumber ?? 0,
  }
}

export function editablePropertyToElementBehavior(
  properties?: Partial<BehaviorEditableProperty> | null,
): ElementBehavior {
  // Passing through the reader fills the gaps, so a partial or absent input still gives a complete
  // record.
  return { _type: 'ElementBehavior', ...elementBehaviorToEditableProperty(properties) }
}
