import { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import type { RichText } from '../../../../text-layer/RichText'

/** Has an editor that nobody sees lay out a text with rows of this width, px. */
export function layOutText<Result>(richText: RichText, width: number, use: (editor: BusinessTextEditor) => Result) {
  const editor = new BusinessTextEditor(document.createElement('div'), false, false, {}, { isTextFollowing: true })
  try {
    editor.initTextProperty({ ...richText, sizeToContent: 'Height' }, width)
    return use(editor)
  } finally {
    editor.unRegisterEvent()
  }
}
