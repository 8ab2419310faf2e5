import { colorBrushCreator } from '../../../model/brushes'
import type { FeedbackProperty } from '../../../text-engine/editing/FeedbackProperty'
import { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import type { RichText } from '../../../text-layer/RichText'

/** Of what is typed into a shape without a text. */
export const shapeTextRun = {
  fontSize: 30,
  foreground: colorBrushCreator('rgba(255, 255, 255,1)'),
  fontFamily: '微软雅黑',
}

/** Nearly all empty texts are alike, so one answer serves for hundreds of selected shapes. */
let last: { text: string; format: FeedbackProperty } | undefined

/** What a panel shows of an empty text that isn't drawn. */
export function formatOfBlank(richText: RichText): FeedbackProperty {
  const text = JSON.stringify(richText)
  if (last?.text === text) return last.format
  const editor = new BusinessTextEditor(document.createElement('div'), true)
  editor.initDefaultRunProperty(shapeTextRun)
  editor.initTextProperty(richText)
  last = { text, format: editor.GetFeedbackProperty() }
  editor.unRegisterEvent()
  return last.format
}
