/*
 * Carries changes from property panels over to the text editor. Each key finds its setter, which
 * turns the panel's value, such as a place in a list, a boolean or the key of a look, into the
 * engine's format and hands it on, mostly to `DocumentManager`. A key that is present without a
 * value is not the same as an absent one: some setters skip it, others apply their default format.
 */
import type { BusinessTextEditor } from '../BusinessTextEditor'
import { textEffectUtil } from '../effects/TextEffectUtil'
import type { TextPropertyChange } from './TextEditableProperty'
import {
  arrangingTypeMap,
  fontVariantsMap,
  horizontalAlignMap,
  lineSpaceMap,
  markerStyleMap,
  scriptMap,
  textVerticalAlignmentMap,
} from './textPropertyMaps'

type Setter<Value> = (editor: BusinessTextEditor, value: Value) => void

/**
 * For properties without a default to fall back on: null and undefined leave the format as it is,
 * while 0 and '' are passed on.
 */
const unlessMissing =
  <Value>(set: Setter<NonNullable<Value>>): Setter<Value> =>
  (editor, value) => {
    if (value !== undefined && value !== null) set(editor, value)
  }

/** What is not in a list counts as its first format. */
const choose = <Value>(list: readonly Value[], index = 0) => list[index] ?? list[0]

const setters: { [Key in keyof TextPropertyChange]: Setter<TextPropertyChange[Key]> } = {
  foreground: unlessMissing(({ DocumentManager }, value) => DocumentManager.SetForeground(value)),
  fontSize: unlessMissing(({ DocumentManager }, value) => DocumentManager.SetFontSize(value)),
  fontFamily: unlessMissing(({ DocumentManager }, value) => DocumentManager.SetFontFamily(value)),
  opacity: unlessMissing(({ DocumentManager }, value) => DocumentManager.SetOpacity(value)),
  fontSizeStep: unlessMissing(({ DocumentManager }, value) => DocumentManager.SetFontSizeByStep(value)),
  // An undefined value counts as false here, so `{ bold: undefined }` sets Normal.
  bold: ({ DocumentManager }, value) => DocumentManager.SetFontWeight(value ? 'Bold' : 'Normal'),
  italic: ({ DocumentManager }, value) => DocumentManager.SetFontStyle(value ? 'Italic' : 'Normal'),
  underline: ({ DocumentManager }, value) => DocumentManager.SetUnderline(value ? 'Underline' : 'None'),
  // A script that isn't in `scriptMap` has index -1, for which `choose` gives the first variant.
  script: ({ DocumentManager }, value = 'normal') =>
    DocumentManager.SetFontVariants(choose(fontVariantsMap, scriptMap.indexOf(value))),
  align: ({ DocumentManager }, value) => DocumentManager.AlignHorizontal(choose(horizontalAlignMap, value)),
  verticalTextAlignment: ({ DocumentManager }, value) =>
    DocumentManager.AlignVertical(choose(textVerticalAlignmentMap, value)),
  markerStyle: ({ DocumentManager }, value) => DocumentManager.SetMarker(choose(markerStyleMap, value)),
  // No value means level 1, and a level that the map doesn't have gives a spacing of 1.
  lineSpace: ({ DocumentManager }, value) => DocumentManager.SetLineSpace(lineSpaceMap[value ?? 1] ?? 1),
  arrangeType: ({ DocumentManager }, value) => DocumentManager.SetArrangingType(choose(arrangingTypeMap, value)),
  // Null, '' and unknown keys all pass an empty collection.
  artKey: ({ DocumentManager }, value) =>
    DocumentManager.ToggleTextEffects(textEffectUtil.GetDefaultEffect(value ?? '')),
  // Only the sign counts: -3 takes away one level just as -1 does, and 0 does nothing.
  indentation(editor, value = 0) {
    if (value < 0) editor.DecreaseIndentation()
    if (value > 0) editor.IncreaseIndentation()
  },
}

/** Formats the selection, or the whole text while it is not being edited, in the order of the properties. */
export function applyTextProperties(editor: BusinessTextEditor, properties: TextPropertyChange) {
  if (!editor.CanEditable) return
  // The order is that of the object's keys; `getEditParams` builds its result in the order of
  // `changeableKeys`.
  for (const [key, value] of Object.entries(properties)) {
    const set = setters[key as keyof TextPropertyChange] as Setter<unknown> | undefined
    // Keys without a setter, such as `isPreviewMode`, are passed over.
    set?.(editor, value)
  }
}
