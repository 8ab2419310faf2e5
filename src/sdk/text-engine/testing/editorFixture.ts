import { cdp } from 'vitest/browser'
import { TextEditor } from '../editing/TextEditor'
import { ParagraphSaveInfo, RichTextSaveInfo, RunSaveInfo } from '../saving/saveRecords'

const editors: TextEditor[] = []

/** For tests in a real page: a text as the elements of a slide show theirs. Arial 40 px. */
export function showText(text: string, settings: Partial<RichTextSaveInfo> = {}, width?: number): TextEditor {
  const host = document.createElement('div')
  document.body.append(host)
  const editor = new TextEditor(host, false, { isTextFollowing: true })
  editors.push(editor)
  editor.CanForceRedraw = false
  if (width) editor.Width = width
  editor.CanForceRedraw = true
  const paragraphs = text.split('\n')
  const record = new RichTextSaveInfo()
  record.sizeToContent = 'WidthAndHeight'
  record.text = paragraphs.join('\r\n')
  record.textLines = paragraphs.map((paragraph, index) => {
    const run = Object.assign(new RunSaveInfo(), { fontFamily: 'Arial', fontSize: 40 })
    run.text = index < paragraphs.length - 1 ? `${paragraph}\n` : paragraph
    const defaultRunProperty = Object.assign(new RunSaveInfo(), { fontFamily: 'Arial', fontSize: 40 })
    return Object.assign(new ParagraphSaveInfo(), { defaultRunProperty, textRuns: run.text ? [run] : [] })
  })
  editor.SetRichText(Object.assign(record, settings))
  return editor
}

/** The same while it is edited, with the caret behind it. */
export function editText(...text: Parameters<typeof showText>): TextEditor {
  const editor = showText(...text)
  editor.IsEditable = true
  editor.SetCaretOffsetToDocumentEnd()
  return editor
}

export function closeEditors() {
  for (const editor of editors.splice(0)) {
    editor.IsEditable = false
    editor.removeEvent()
  }
  document.body.replaceChildren()
}

const modifierBits = { Alt: 1, Control: 2, Meta: 4, Shift: 8 }
const keyCodes: Record<string, number> = {
  Backspace: 8,
  Tab: 9,
  Enter: 13,
  Escape: 27,
  End: 35,
  Home: 36,
  ArrowLeft: 37,
  ArrowUp: 38,
  ArrowRight: 39,
  ArrowDown: 40,
  Delete: 46,
}

/** A real key by its name, "Control+Shift+ArrowLeft" for example. `command` is what the browser makes of it itself. */
export async function press(keys: string, command?: 'copy' | 'cut' | 'paste') {
  const names = keys.split('+')
  const key = names.pop()!
  const modifiers = names.reduce((bits, name) => bits | modifierBits[name as keyof typeof modifierBits], 0)
  const isLetter = key.length === 1
  const event = {
    key,
    code: isLetter ? `Key${key.toUpperCase()}` : key,
    windowsVirtualKeyCode: keyCodes[key] ?? key.toUpperCase().charCodeAt(0),
    modifiers,
  }
  const text = isLetter && !(modifiers & ~modifierBits.Shift) ? key : undefined
  await cdp().send('Input.dispatchKeyEvent', { type: 'keyDown', ...event, text, commands: command && [command] })
  await cdp().send('Input.dispatchKeyEvent', { type: 'keyUp', ...event })
  // The history works after the key.
  await new Promise((resolve) => setTimeout(resolve))
}

/** What an input method shows while it composes. */
export const compose = (text: string) =>
  cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })

/** Ends the composition with a text. */
export const commit = (text: string) => cdp().send('Input.insertText', { text })
