/**
 * The text of elements. An element stores a `RichText` in its model and embeds it like this:
 *
 *   show    <RichTextView richText={richText} width={width} height={height} padding={10} editorId={model.id} />
 *           Thumbnails and shadows (`useIsCopy`) leave `editorId` out.
 *   edit    <EditableText model={model} richText={richText} width={width} height={height} padding={10}
 *             onEdit={(changed) => model.data.set('richText', changed)} />
 *           in place of the view when `IConfigService.isEditMode()`, except in such copies. Each edit makes one undo step
 *           of what `onEdit` stores; undo and redo load the text again by themselves. An element with several texts gives
 *           each its own `editorId` (by default the model's id). `onMount` gives the `BusinessTextEditor` for filters and
 *           size rules.
 *   create  richTextSaveInfoCreator({ text, fontSize, ... })
 *   format  textEditorManager, by editor id: `setEditingEditableProperty(id, getEditParams(properties))` in an element's
 *           `setEditableProperty`, `formatTextEditableProperty(getEditingEditableProperty(id))` in `getEditableProperty`.
 *           It also tells when editing begins and ends, and of the selection.
 *   model   For elements with one text: a controller derived from `TextElementController`, and in the `integrationMap` a
 *           `TextHyperlinkIntegration`.
 *
 * An element with views of its own makes a `BusinessTextEditor` in its host node, adds it to `textEditorManager` and
 * `textEditableHelper`, and has `recordTextEdits` store its text; it removes it from both when the view goes.
 *
 * Listed below is what elements may use. Inside the SDK, import the file itself.
 */
export { ClipboardHelper } from '../text-engine/clipboard/ClipboardHelper'
export { BusinessTextEditor } from './BusinessTextEditor'
export { EffectArgsType } from './effects/textEffectModifier'
export { TextEffectUtil } from './effects/TextEffectUtil'
export { ReflectionType, ShadowType } from './effects/textShadowPresets'
export { EditableText } from './EditableText'
export { fontCatalog, mono, sans_serif, serif, unClassifiedFonts } from './fonts/fontCatalog'
export { fontCheck } from './fonts/fontCheck'
export { isInnerType } from './formatting/isInnerType'
export { formatTextEditableProperty, getEditParams } from './formatting/TextEditableProperty'
export * from './formatting/textPropertyMaps'
export { generateRichText } from './generateRichText'
export {
  fixText,
  generateDefaultTextRunSaveInfo,
  generateRichTextSaveInfo,
  generateTextRunSaveInfo,
} from './generateRichTextSaveInfo'
export { textEditorMask } from './masks/textEditorMask'
export { SegmentPosition, UpdateDataSegment } from './masks/UpdateDataSegment'
export { recordTextEdits } from './recordTextEdits'
export type { RichText, TextLine, TextMarker, TextRun } from './RichText'
export {
  richTextSaveInfoCreator,
  SizeToContentForText,
  textLineSaveInfoCreator,
  textRunSaveInfoCreator,
} from './richTextSaveInfoCreator'
export { RichTextView } from './RichTextView'
export { textEditableHelper } from './textEditableHelper'
export { textEditorExtensions } from './textEditorExtensions'
export { textEditorManager } from './textEditorManager'
export { TextElementController } from './TextElementController'
export { TextHyperlinkIntegration } from './TextHyperlinkIntegration'
