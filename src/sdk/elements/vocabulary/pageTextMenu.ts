/*
 * Builds the context menu that replaces the usual one while a text is being edited. Its entries
 * share the editor that is looked up when the menu is made, and they work on the selection as it
 * is when they are clicked. Clipboard failures are logged and become an empty string or `false`,
 * so that paste and cut leave the text as it is.
 */
import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../editing/context-menu/editMenuItems'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { createContentRichText } from '../word-card/content/contentTexts'

const groupOrder = 200

/**
 * Looked up at each use, so loading this module doesn't need the container to be ready.
 */
const logger = () => orvuDepsContainer.get(ILogService).getLogger(LoggerName.VOCABULARY_PAGE)

/** Empty when the page may not read the clipboard. */
async function readClipboardText(): Promise<string> {
  try {
    return await navigator.clipboard.readText()
  } catch (error) {
    logger().error('Failed to read clipboard contents: ', error)
    return ''
  }
}

/** The menu on a text that is being edited. It copies and pastes characters without their format. */
export function pageTextMenu(editorId: string): ContextMenuConfiguration {
  const editor = textEditorManager.getTextEditor(editorId)
  // Copy and cut need selected characters. Paste carries no such condition.
  const shouldDisable = () => !textEditorManager.isTextSelectionNotEmpty(editorId)
  /** Answers whether the clipboard has taken the selected characters. */
  const copy = async () => {
    const { StartOffset, Length } = editor!.Selection.ToSegment()
    try {
      await navigator.clipboard.writeText(editor!.GetText(StartOffset, Length))
      return true
    } catch (error) {
      logger().error('The text was not copied.', error)
      return false
    }
  }
  const cut = async () => {
    // Read before the wait for the clipboard, so a selection that changes meanwhile doesn't shift
    // what is removed.
    const { StartOffset, Length } = editor!.Selection.ToSegment()
    // The characters are removed only after the clipboard has taken them; otherwise a failed copy
    // would lose them.
    if (!(await copy())) return
    editor!.EditText({ startOffset: StartOffset, length: Length }, '')
    editor!.DocumentManager.ClearSelection()
  }
  const paste = async () => {
    const text = await readClipboardText()
    if (text) textEditorManager.tryToPasteInnerRichText(editorId, [{ richText: createContentRichText(text) }])
  }
  return {
    mergeStrategy: ContextMenuMergeStrategy.override,
    contextMenu: [
      {
        ...editMenuItems.copy,
        key: 'custom-copy',
        groupOrder,
        shouldDisable,
        // Drops the answer of `copy`, which only `cut` needs.
        onClick: async () => void (await copy()),
      },
      { ...editMenuItems.paste, key: 'custom-paste', groupOrder, onClick: paste },
      { ...editMenuItems.cut, key: 'custom-cut', groupOrder, shouldDisable, onClick: cut },
    ],
  }
}
