/*
 * Passes what is typed, composed or pasted to the dictionary, whose type function may refuse a
 * text. While an input method is composing, the text is only displayed, and it is judged as a
 * whole at the end. The button with the magnifying glass repeats the search for the present text.
 */
import { Input, type InputRef } from 'antd'
import { useEffect, useRef, type ClipboardEvent, type RefObject } from 'react'
import { SearchIcon } from '../../elementIcons'
import type { useDictionary } from './useDictionary'

interface WordSearchInputProps {
  input: RefObject<InputRef>
  placeholder: string
  dictionary: ReturnType<typeof useDictionary>
  onEnter(): void
}

/** Searches with every change. */
export function WordSearchInput({ input, placeholder, dictionary, onEnter }: WordSearchInputProps) {
  const { text, setText, type, search } = dictionary
  // Undefined means that no composition is going on. An empty string is a proper value: the field
  // was empty when it began.
  const textBeforeComposition = useRef<string>(undefined)
  useEffect(() => {
    const focusing = setTimeout(() => input.current?.focus())
    return () => clearTimeout(focusing)
  }, [input])

  const endComposition = (composed: string) => {
    const before = textBeforeComposition.current ?? ''
    // Cleared first, so that later changes are searched again and not just displayed.
    textBeforeComposition.current = undefined
    // A refused composition gives way to the text from before it.
    if (!type(composed)) setText(before)
  }
  const pasteFirstLine = (event: ClipboardEvent<HTMLInputElement>) => {
    const [line, ...others] = event.clipboardData.getData('text/plain').split(/\r?\n/)
    // A single line is left to the browser and arrives through onChange.
    if (others.length === 0) return
    event.preventDefault()
    // The first line replaces the selection. With "go", the caret at the end and "od" as first
    // line, the text becomes "good".
    const { selectionStart, selectionEnd } = event.currentTarget
    if (line) type(text.slice(0, selectionStart ?? text.length) + line + text.slice(selectionEnd ?? text.length))
  }
  return (
    <div className="search">
      <Input
        ref={input}
        maxLength={200}
        placeholder={placeholder}
        value={text}
        onChange={({ target: { value } }) =>
          textBeforeComposition.current === undefined ? type(value) : setText(value)
        }
        onCompositionStart={() => (textBeforeComposition.current = text)}
        onCompositionEnd={({ currentTarget }) => endComposition(currentTarget.value)}
        onPaste={pasteFirstLine}
        onContextMenu={(event) => event.preventDefault()}
        onKeyDown={({ key, nativeEvent }) => key === 'Enter' && !nativeEvent.isComposing && onEnter()}
        suffix={
          <button type="button" aria-label="搜索" disabled={!text} onClick={() => void search()}>
            <SearchIcon width={20} height={20} />
          </button>
        }
      />
    </div>
  )
}
