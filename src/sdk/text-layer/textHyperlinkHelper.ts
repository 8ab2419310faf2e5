import { hyperlinkHelper } from '../text-engine/editing/hyperlinkHelper'
import type { TextEditor } from '../text-engine/editing/TextEditor'

type MaybeEditor = TextEditor | undefined

/** The links in the selection of an editor. Without an editor there are none. */
export const textHyperlinkHelper = {
  canEditHyperlink: (editor: MaybeEditor) => Boolean(editor && hyperlinkHelper.CanEditHyperlink(editor.TextArea)),
  canAddHyperlink: (editor: MaybeEditor) => Boolean(editor && hyperlinkHelper.CanAddHyperlink(editor.TextArea)),
  canRemoveHyperlink: (editor: MaybeEditor) => Boolean(editor && hyperlinkHelper.CanRemoveHyperlink(editor.TextArea)),
  getHyperlink: (editor: MaybeEditor) => editor && hyperlinkHelper.GetHyperlink(editor.TextArea),
  /** The empty text removes the link. */
  changeHyperlink: (editor: MaybeEditor, hyperlink: string) => editor?.DocumentManager.ChangeHyperlink(hyperlink),
  containsHyperlink: (editor: MaybeEditor, event: MouseEvent) => Boolean(editor?.ContainsHyperlink(event)),
}
