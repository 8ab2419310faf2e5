/*
 * Draws a growing text field for an introduction and gives it a context menu with copy, paste and
 * cut. Text comes in through `read` and goes out through `onChange`, so the field keeps no copy of
 * its own except while an input method is composing. The menu's paste and cut act on the DOM
 * field, and their result takes the same way through `write` as typing.
 */
import { Input } from 'antd'
import type { TextAreaRef } from 'antd/es/input/TextArea'
import { useEffect, useReducer, useRef, useState } from 'react'
import { ContextMenuPriority, type ContextMenuItem } from '../../../../editing/context-menu/ContextMenu'
import { editMenuItems } from '../../../../editing/context-menu/editMenuItems'
import { useService } from '../../../../kernel/di/useService'
import { IContextMenuService } from '../../../../kernel/ids/IContextMenuService'
import { poetryLogger } from '../../poetryLogger'

interface IntroductionEditorProps {
  read(): string
  menuId: string
  /**
   * Called with at most `MAX_ROWS` rows, and not while a word is being composed.
   */
  onChange(text: string): void
}

const MAX_ROWS = 50

export function IntroductionEditor({ read, menuId, onChange }: IntroductionEditorProps) {
  const menus = useService(IContextMenuService)
  const input = useRef<TextAreaRef>(null)
  /** What an input method has put there so far. The model hears of it when the word is finished. */
  const [composed, setComposed] = useState<string>()
  const isComposing = useRef(false)
  // The page is drawn a moment after the model has changed. A field that waited for it would lose the caret.
  const [, draw] = useReducer((count: number) => count + 1, 0)

  // Called for each change of the field, and once more when a composition ends.
  const write = (typed: string) => {
    if (isComposing.current) return setComposed(typed)
    // From here the field shows `read()` again. Only undefined does that: an empty string in
    // `composed` is still shown, so a composition can empty the field.
    setComposed(undefined)
    // Of 52 typed rows the first 50 are passed on, and the redraw then shows what `read` returns.
    onChange(typed.split('\n').slice(0, MAX_ROWS).join('\n'))
    draw()
  }

  useEffect(() => {
    // Looked up when a menu command runs. Effects run after mounting, so the ref is set by then.
    const getField = () => input.current!.resizableTextArea!.textArea
    menus.registerSpecialContextMenuConfiguration(menuId, {
      displayId: menuId,
      visibilityPriorityWhenBubble: ContextMenuPriority.normal,
      contextMenu: fieldMenu(getField),
    })
    return () => menus.unregisterSpecialContextMenuConfiguration(menuId)
  }, [menus, menuId])

  return (
    <Input.TextArea
      ref={input}
      autoSize={{ minRows: 1, maxRows: MAX_ROWS }}
      placeholder="请填写诗词百科"
      value={composed ?? read()}
      onChange={({ target }) => write(target.value)}
      onCompositionStart={() => (isComposing.current = true)}
      onCompositionEnd={({ currentTarget }) => {
        // Must come before `write`, which would otherwise keep the finished word in `composed` and
        // not call `onChange`.
        isComposing.current = false
        write(currentTarget.value)
      }}
      onMouseDown={(event) => event.stopPropagation()}
      onPaste={(event) => event.stopPropagation()}
      onContextMenu={() => menus.wishToShowContextMenu(menuId)}
    />
  )
}

/** The browser's commands keep the undo history of the field, and tell React of the change. */
function fieldMenu(getField: () => HTMLTextAreaElement): ContextMenuItem[] {
  const selectedText = () => {
    const { value, selectionStart, selectionEnd } = getField()
    return value.slice(selectionStart, selectionEnd)
  }
  // Without a selection there is nothing to copy or cut.
  const shouldDisable = () => selectedText() === ''
  const paste = async () => {
    try {
      const text = await navigator.clipboard.readText()
      // `execCommand` works on the focused element, and the menu may have taken the focus.
      getField().focus()
      document.execCommand('insertText', false, text)
    } catch (error) {
      poetryLogger().warn('The clipboard could not be read.', error)
    }
  }
  return [
    {
      ...editMenuItems.copy,
      key: 'title-copy',
      groupOrder: 100,
      shouldDisable,
      onClick: () => navigator.clipboard.writeText(selectedText()),
    },
    { ...editMenuItems.paste, key: 'title-paste', groupOrder: 100, onClick: paste },
    {
      ...editMenuItems.cut,
      key: 'title-cut',
      groupOrder: 100,
      shouldDisable,
      onClick: () => void document.execCommand('cut'),
    },
  ]
}
