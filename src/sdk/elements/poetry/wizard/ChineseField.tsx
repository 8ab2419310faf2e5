import { Input } from 'antd'
import { useState, type ClipboardEvent, type KeyboardEvent } from 'react'
import { MAX_ROWS, onlyChinese } from './writtenText'

type Field = HTMLInputElement | HTMLTextAreaElement

interface ChineseFieldProps {
  value: string
  placeholder?: string
  label: string
  /** Grows with its text. */
  isGrowing?: boolean
  /** Gets the text without what isn't Chinese. */
  onWrite(text: string, typed: string): void
  onFocus?(): void
  /** The text is done for now. */
  onLeave(): void
  onEnter(): void
  onBackspace?(event: KeyboardEvent<Field>): void
  onPaste?(event: ClipboardEvent<Field>): void
}

/** One line or paragraph of a poem, in which Enter leads on. */
export function ChineseField(props: ChineseFieldProps) {
  const { value, placeholder, label, isGrowing, onWrite, onFocus, onLeave, onEnter, onBackspace, onPaste } = props
  /** The text while an input method is composing. */
  const [composed, setComposed] = useState<string>()
  const write = (typed: string) => onWrite(onlyChinese(typed), typed)
  const field = {
    'data-written': true,
    'aria-label': label,
    value: composed ?? value,
    placeholder,
    onFocus,
    onBlur: onLeave,
    onPaste,
    onChange: ({ target }: { target: Field }) =>
      composed === undefined ? write(target.value) : setComposed(target.value),
    onCompositionStart: ({ currentTarget }: { currentTarget: Field }) => setComposed(currentTarget.value),
    onCompositionEnd({ currentTarget }: { currentTarget: Field }) {
      setComposed(undefined)
      write(currentTarget.value)
    },
    onKeyDown(event: KeyboardEvent<Field>) {
      if (event.nativeEvent.isComposing) return
      if (event.key === 'Backspace') onBackspace?.(event)
      if (event.key !== 'Enter') return
      event.preventDefault()
      onEnter()
    },
  }
  return isGrowing ? <Input.TextArea autoSize={{ minRows: 1, maxRows: MAX_ROWS }} {...field} /> : <Input {...field} />
}
