import { pick } from 'lodash-es'
import type { FeedbackProperty } from '../../text-engine/editing/FeedbackProperty'
import type { ArtTextKey } from '../effects/TextEffectUtil'
import { textEffectUtil } from '../effects/TextEffectUtil'
import {
  arrangingTypeMap,
  fontVariantsMap,
  getLineSpaceLevel,
  horizontalAlignMap,
  markerStyleMap,
  scriptMap,
  textVerticalAlignmentMap,
} from './textPropertyMaps'

/**
 * The formatting of a text as property panels show and change it. Numbers without a unit are places in the lists of
 * `textPropertyMaps`; -1 is a format that the list doesn't have.
 */
export interface TextEditableProperty {
  /** A colour, transparent where a picture or a gradient fills the letters. */
  foreground?: string | null
  /** Px. */
  fontSize?: number | null
  fontFamily?: string | null
  bold?: boolean
  italic?: boolean
  underline?: boolean
  script?: (typeof scriptMap)[number]
  align?: number
  verticalTextAlignment?: number
  markerStyle?: number
  /** A level from 1 to 4. */
  lineSpace?: number | null
  opacity?: number | null
  /** The look of art text: empty for none, null for one that has no name. */
  artKey?: string | null
  arrangeType?: number
}

/** What can only be changed. */
export interface TextCommands {
  /** Below 0 one level less, above 0 one more. */
  indentation?: number
  /** Px to add. */
  fontSizeStep?: number
  /** The user is only trying. */
  isPreviewMode?: boolean
}

export type TextPropertyChange = TextEditableProperty & TextCommands

/** What is changed by the shadow and reflection operations of `textEditorManager`. */
export interface TextEffectProperty {
  textShadowBrush?: string | null
  textShadowBlur?: number | null
  textShadowAngle?: number | null
  textShadowOffset?: number | null
  textShadowOpacity?: number | null
  textReflectionOpacity?: number | null
  textReflectionOffset?: number | null
  textReflectionDepth?: number | null
}

const looksWithoutColour: (ArtTextKey | string | null)[] = [
  'blueFill',
  'orangeFill',
  'greenFill',
  'blueReflection',
  'yellowGradient',
  'greenGradient',
] satisfies ArtTextKey[]

/** What a panel shows of the formatting at the selection. */
export function formatTextEditableProperty(feedback?: FeedbackProperty): TextEditableProperty & TextEffectProperty {
  if (!feedback) return {}
  const artKey = textEffectUtil.GetDefaultEffectKey(feedback.TextEffects)
  return {
    artKey,
    foreground: looksWithoutColour.includes(artKey) ? 'rgba(0,0,0,0)' : feedback.Foreground,
    fontSize: feedback.FontSize || undefined,
    fontFamily: feedback.FontFamily,
    bold: feedback.FontWeight === 'Bold',
    italic: feedback.FontStyle === 'Italic',
    underline: feedback.Underline === 'Underline',
    script: feedback.FontVariants && scriptMap[fontVariantsMap.indexOf(feedback.FontVariants)],
    align: horizontalAlignMap.indexOf(feedback.TextHorizontalAlignment ?? 'Left'),
    verticalTextAlignment: placeIn(textVerticalAlignmentMap, feedback.TextVerticalAlignment),
    arrangeType: placeIn(arrangingTypeMap, feedback.ArrangingType),
    markerStyle: placeIn(markerStyleMap, feedback.MarkerStyle),
    lineSpace: getLineSpaceLevel(feedback.LineSpacing || 1),
    opacity: feedback.Opacity,
    textShadowBrush: feedback.ShadowBrush,
    textShadowBlur: feedback.ShadowBlur,
    textShadowAngle: feedback.ShadowAngle,
    textShadowOffset: feedback.ShadowOffset,
    textShadowOpacity: feedback.ShadowOpacity,
    textReflectionOpacity: feedback.ReflectionOpacity,
    textReflectionOffset: feedback.ReflectionOffset,
    textReflectionDepth: feedback.ReflectionDepth,
  }
}

const placeIn = <Value>(list: readonly Value[], value?: Value | null) => (value ? list.indexOf(value) : 0)

/** In the order in which they are applied. */
const changeableKeys = [
  'foreground',
  'fontSize',
  'fontFamily',
  'bold',
  'italic',
  'underline',
  'script',
  'align',
  'verticalTextAlignment',
  'markerStyle',
  'lineSpace',
  'indentation',
  'fontSizeStep',
  'artKey',
  'opacity',
  'arrangeType',
  'isPreviewMode',
] as const satisfies (keyof TextPropertyChange)[]

/** The part of an element's properties that concerns its text. Empty when there is none. */
export function getEditParams(properties: object): TextPropertyChange {
  return pick(properties as TextPropertyChange, changeableKeys)
}
