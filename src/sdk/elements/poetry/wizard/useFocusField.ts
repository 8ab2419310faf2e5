import { useRef } from 'react'
import { flushSync } from 'react-dom'

/** Moves the caret between the fields inside `container`, which stand in the order of the text. */
export function useFocusField() {
  const container = useRef<HTMLDivElement>(null)
  const focusField = (index: number, caret?: number) => {
    const field = container.current!.querySelectorAll<HTMLInputElement>('[data-written]')[index]
    field?.focus()
    field?.setSelectionRange(caret ?? field.value.length, caret ?? field.value.length)
  }
  /** Fields that the change adds can be focused at once. */
  const changeAndFocus = (change: () => void, index: number, caret?: number) => {
    flushSync(change)
    focusField(index, caret)
  }
  return { container, focusField, changeAndFocus }
}
