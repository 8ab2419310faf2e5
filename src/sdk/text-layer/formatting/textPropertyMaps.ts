/*
 * Holds the ordered name lists in which a format's index stands for its name, and the table
 * between the line spacing levels users see and the engine's numbers.
 */
import { EditorDefaults } from '../../text-engine/values/constants'
import {
  MarkerStyle,
  type ArrangingType,
  type FontVariants,
  type TextAlignment,
  type VerticalAlignment,
} from '../../text-engine/values/enums'

/** Property panels and options name formats by their place in these lists. */

export const newLine = EditorDefaults.NewLine

/**
 * Runs parallel to `fontVariantsMap`: index 1 is 'super' here and 'Superscript' there, so a change
 * of order in one list must be made in both.
 */
export const scriptMap = ['normal', 'super', 'sub'] as const
export const fontVariantsMap: readonly FontVariants[] = ['Normal', 'Superscript', 'Subscript']
export const horizontalAlignMap: readonly TextAlignment[] = ['Left', 'Right', 'Center']
export const textVerticalAlignmentMap: readonly VerticalAlignment[] = ['Top', 'Center', 'Bottom', 'Stretch']
export const arrangingTypeMap: readonly ArrangingType[] = ['Horizontal', 'Vertical', 'Mongolian']
/**
 * The order follows the declaration of `MarkerStyle`, so moving a member there changes what an
 * index means.
 */
export const markerStyleMap: readonly MarkerStyle[] = Object.values(MarkerStyle)

/** The engine's line spacing for each level that users see. */
export const lineSpaceMap: Readonly<Record<string, number>> = { 1: 1, 1.5: 4, 2: 8, 2.5: 10, 3: 14, 4: 18 }

/**
 * Goes back from the engine's number to the level: 8 is found under the key '2' and gives 2, while
 * 5 is in no entry and gives null.
 */
export function getLineSpaceLevel(lineSpacing: number): number | null {
  const level = Object.keys(lineSpaceMap).find((key) => lineSpaceMap[key] === lineSpacing)
  return level === undefined ? null : Number(level)
}
