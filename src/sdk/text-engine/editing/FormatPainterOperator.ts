/*
 * Picks up the formatting at one place and puts it on another. `GetFormatPainterProperty` returns
 * clones of the properties it finds, in some cases with the document settings, and
 * `ApplyFormatPainter` takes such an object apart again. Paragraph formatting and settings that
 * are missing from the object are skipped, while the run property is applied without a check.
 */
import type { DocumentManager } from './DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { PropertyType } from '../values/enums'
import { TextEditorProperty } from '../values/RichTextProperty'

/** Carries formatting from one text to another. */
export class FormatPainterOperator {
  private readonly renderManager: RenderManager
  private readonly documentManager: DocumentManager

  constructor(renderManager: RenderManager, documentManager: DocumentManager) {
    this.renderManager = renderManager
    this.documentManager = documentManager
  }

  /** What is typed next, the start of the selection, or the start of a text that is not being edited. */
  GetFormatPainterProperty(): TextEditorProperty {
    const { IsEditable, Selection, PropertyManager, CharsManager } = this.documentManager
    const { TextVerticalAlignment, ArrangingType } = this.documentManager
    const settings = { TextVerticalAlignment, ArrangingType }
    const taken = new TextEditorProperty()
    if (!IsEditable) {
      taken.RunProperty = PropertyManager.GetRunProperty(0).Clone()
      taken.ParagraphProperty = PropertyManager.GetParagraphProperty(0).Clone()
      return Object.assign(taken, settings)
    }
    if (Selection.IsEmpty) {
      // No paragraph property is assigned for a mere caret, but the document settings go along.
      taken.RunProperty = PropertyManager.CurrentRunProperty.Clone()
      return Object.assign(taken, settings)
    }

    const { ParagraphNode } = this.renderManager.GetParagraphByCaretOffset(Selection.FrontOffset)
    // The first selected char is one past the front caret: a selection from the very start has
    // front -1 and reads char 0.
    taken.RunProperty = PropertyManager.GetRunProperty(Selection.FrontOffset.Offset + 1).Clone()
    // Paragraph numbers run one ahead of the property indexes, so number 1 reads index 0.
    taken.ParagraphProperty = PropertyManager.GetParagraphProperty(ParagraphNode.ParagraphNumber - 1).Clone()
    // The settings concern the whole document, so a selection hands them on only when it covers
    // the whole text.
    return Selection.Length === CharsManager.CharCount ? Object.assign(taken, settings) : taken
  }

  /** Needs a run property. */
  ApplyFormatPainter({ RunProperty, ParagraphProperty, TextVerticalAlignment, ArrangingType }: TextEditorProperty) {
    const { documentManager } = this
    // Found once, so that run and paragraph formatting go to the same segment.
    const segment = documentManager.GetPropertySetSegment()
    documentManager.SetRunProperty((run) => run.SetRunProperty(RunProperty!), segment, PropertyType.RunProperty)
    if (ParagraphProperty) {
      documentManager.SetParagraphProperty(
        (paragraph) => {
          // A line height in px fits the text it was set for.
          const { FixedLineSpacing } = paragraph
          // Overwrites the target's properties, so `FixedLineSpacing` has to be read before this
          // call and put back after it.
          paragraph.SetParagraphProperty(ParagraphProperty)
          paragraph.FixedLineSpacing = FixedLineSpacing
        },
        segment,
        PropertyType.ParagraphProperty,
      )
    }
    documentManager.SetDocument(() => {
      if (TextVerticalAlignment) documentManager.TextVerticalAlignment = TextVerticalAlignment
      if (ArrangingType) documentManager.ArrangingType = ArrangingType
    }, PropertyType.DocumentProperty)
  }
}
