/*
 * Turns the content of an editor into a plain record and puts such a record back. Saving walks the
 * paragraph tree and joins each paragraph's record with the line breaks that the renderer holds
 * under the same index. Loading holds redraws off, converts the whole record, and only then
 * touches the settings and the text.
 */
import type { TextEditor } from '../editing/TextEditor'
import { Dictionary } from '../values/collections'
import { GetParagraphSaveInfo } from './paragraphSaveInfo'
import { RichTextSaveInfo, type RunSaveInfo } from './saveRecords'
import { SaveInfoConverter } from './SaveInfoConverter'

/** Loads and saves the whole text of one editor. */
export class StorageManager {
  private readonly textEditor: TextEditor

  constructor(textEditor: TextEditor) {
    this.textEditor = textEditor
  }

  /** With the line breaks of the current layout. An editor that was never laid out gives none. */
  GetRichText(): RichTextSaveInfo {
    const { DocumentManager, RenderManager } = this.textEditor
    const { Paragraphs } = RenderManager
    const { ParagraphTree } = DocumentManager.CharsManager
    // No rendered paragraph at all means no layout and is let through; two paragraphs in the text
    // with one rendered throw.
    if (Paragraphs.Count && ParagraphTree.ParagraphCount > Paragraphs.Count) {
      throw new Error(
        '文本管理的段落数量和渲染的段落数量不相同，请判断在调用 GetRichText 之前文本已经渲染完成。如果此时文本没有渲染完成，请调用 TextEditor.ForceRedraw 渲染',
      )
    }

    const richText = new RichTextSaveInfo()
    richText.textVerticalAlignment = DocumentManager.TextVerticalAlignment
    richText.sizeToContent = DocumentManager.SizeToContent
    richText.arrangingType = DocumentManager.ArrangingType
    ParagraphTree.forEach((node, index) => {
      const record = GetParagraphSaveInfo(DocumentManager, index, 0, node.TotalLength)
      const lines = Paragraphs.get(index)?.ParagraphLineInfoRenderedData.toArray() ?? []
      record.lines = lines.map((line) => SaveInfoConverter.ToLinePropertyToSaveInfo(line))
      richText.textLines.push(record)
      for (const run of record.textRuns) richText.text += run.text
    })
    return richText
  }

  SetRichText(record: RichTextSaveInfo, redraw = true) {
    const { textEditor } = this
    const { DocumentManager, RenderManager } = textEditor
    const { PropertyManager } = DocumentManager
    RenderManager.IsRedrawEnabled = false
    try {
      // Has to come before the setters: an unreadable record throws here, while the old settings
      // and text are still in place.
      const richText = SaveInfoConverter.ToRichTextSaveInfoToProperty(record)
      textEditor.ArrangingType = richText.ArrangingType!
      textEditor.SizeToContent = richText.SizeToContent!
      textEditor.TextVerticalAlignment = richText.VerticalAlignment!
      PropertyManager.ParagraphLineInfoRenderingData = richText.ParagraphLineInfo
      DocumentManager.LoadRichTextProperty(richText)
    } catch (error) {
      // The stored line breaks belong to a text that is not there.
      PropertyManager.ParagraphLineInfoRenderingData = new Dictionary()
      throw error
    } finally {
      // Runs after a failure too, or the editor would stay without redraws.
      RenderManager.IsRedrawEnabled = true
    }
    // Reached only when loading succeeded, and with redraws on again. With `redraw` false the
    // layout is left to the caller.
    if (redraw) textEditor.ForceRedraw()
  }

  SetDefaultRunProperty(record: RunSaveInfo) {
    this.textEditor.DefaultRunProperty = SaveInfoConverter.ToRunSaveInfoToProperty(record)
  }
}
