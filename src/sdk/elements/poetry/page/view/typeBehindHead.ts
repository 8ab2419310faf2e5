/*
 * Listens to the caret of an annotation's editor and, when it reaches the end of the words in the
 * head colour, sets the text colour for what is typed next.
 */
import { ColorBrush } from '../../../../text-engine/values/brushes'
import { CaretInfoEvent } from '../../../../text-engine/values/enums'
import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import { annotationHeadColor, annotationTextColor } from '../../records/poemTextColors'

/** An explanation that is typed behind the explained words doesn't take their colour. */
export function typeBehindHead(editor: BusinessTextEditor) {
  const { CaretInfo, DocumentManager } = editor
  const { PropertyManager } = DocumentManager
  const isHead = (offset: number) =>
    PropertyManager.GetRunProperty(offset).Foreground.Equals(new ColorBrush(annotationHeadColor))
  CaretInfo.on(CaretInfoEvent.OffsetChanged, () => {
    const { Offset } = CaretInfo.CurrentCaretOffset
    // With a head at offsets 0 to 2, offset 1 is skipped because 2 is head too, while 2 goes on.
    // The `CharCount` check keeps the lookup inside the text when nothing follows the head.
    if (Offset < 0 || !isHead(Offset) || (Offset + 1 < editor.CharCount && isHead(Offset + 1))) return
    const run = PropertyManager.CurrentRunProperty.Clone()
    run.Foreground = new ColorBrush(annotationTextColor)
    PropertyManager.SetCurrentRunProperty(run)
  })
}
