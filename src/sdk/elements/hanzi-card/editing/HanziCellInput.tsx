import { useLayoutEffect, useRef, useState, type FormEvent, type KeyboardEvent } from 'react'
import type { Caret } from './useCaret'

export interface CellInputProps {
  caret: Caret
  onWrite(text: string): void
  /** The focus has gone elsewhere. */
  onLeave(): void
  onKeyDown(event: KeyboardEvent): void
}

/** The caret, with an unseen field behind it that takes the keys, and what an input method has made of them so far. */
export function HanziCellInput({ caret: { cursor, isSelected }, onWrite, onLeave, onKeyDown }: CellInputProps) {
  const field = useRef<HTMLInputElement>(null)
  const [composed, setComposed] = useState('')
  // At once, or fast typing would lose a key between two cells.
  useLayoutEffect(() => field.current!.focus({ preventScroll: true }))

  const write = () => {
    const text = field.current!.value
    field.current!.value = ''
    setComposed('')
    if (text) onWrite(text)
  }
  const onInput = ({ nativeEvent }: FormEvent) => {
    // Syllables are kept apart by spaces.
    if ((nativeEvent as InputEvent).isComposing) setComposed(field.current!.value.replaceAll(' ', "'"))
    else write()
  }
  return (
    <div className={cursor[1] === 0 ? 'caret before' : 'caret after'}>
      {!isSelected && <i />}
      <input
        ref={field}
        aria-label="汉字"
        autoComplete="off"
        onInput={onInput}
        onCompositionEnd={write}
        onBlur={onLeave}
        onKeyDown={onKeyDown}
      />
      {composed && <span className="composed">{composed}</span>}
    </div>
  )
}
