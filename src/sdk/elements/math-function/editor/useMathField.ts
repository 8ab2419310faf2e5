import { MathfieldElement } from 'mathlive'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { MQInit } from '../../../ui/MQInit'
import { readFunctionLatex } from '../formula/readFunctionLatex'
import type { MathFunctionItem } from '../MathFunctionItem'
import { plainLatex } from './plainLatex'
import { followScripts } from './typeScripts'

export type FormulaChange = ReturnType<typeof readFunctionLatex>

/** These keys write the signs of the keyboard on the screen, not fractions or dots. */
const keySigns: Partial<Record<string, string>> = { '*': '\\times', '/': '\\div', '|': '|' }

MQInit()

/** Keeps a field for formulas in `host`. What is typed is read at once. `isShown` says that the dialog has opened. */
export function useMathField({ latex }: MathFunctionItem, isShown: boolean, onChange: (change: FormulaChange) => void) {
  const host = useRef<HTMLDivElement>(null)
  const field = useRef<MathfieldElement>()
  const [isFocus, setIsFocus] = useState(false)
  /** What the field holds, so that what was typed isn't written into it again. */
  const shown = useRef('')
  const latest = useRef(onChange)
  useLayoutEffect(() => {
    latest.current = onChange
  })

  useEffect(() => {
    const mathField = createField()
    field.current = mathField
    host.current!.append(mathField)
    // The field has its own menu and keyboard, which know more than functions.
    mathField.menuItems = []
    // By itself it asks for a base after each "log".
    mathField.inlineShortcuts = { ...mathField.inlineShortcuts, log: '\\log', abs: '\\operatorname{abs}' }
    // It would end after one digit.
    mathField.smartSuperscript = false
    const handleLatexEditing = () => {
      const change = readFunctionLatex(plainLatex(mathField.value))
      shown.current = change.latex
      latest.current(change)
    }
    mathField.addEventListener('input', handleLatexEditing)
    mathField.addEventListener('focusin', () => setIsFocus(true))
    mathField.addEventListener('focusout', () => setIsFocus(false))
    return () => mathField.remove()
  }, [])

  useEffect(() => {
    if (latex === shown.current) return
    shown.current = latex
    field.current!.setValue(latex, { silenceNotifications: true })
  }, [latex])

  // A new function is there to be written at once. The dialog may take the focus while it opens.
  useEffect(() => {
    if (field.current!.value === '') field.current!.focus()
  }, [isShown])

  return { host, field, isFocus }
}

function createField(): MathfieldElement {
  const mathField = new MathfieldElement()
  mathField.mathVirtualKeyboardPolicy = 'manual'
  // By itself it takes the focus a moment after it was asked, and not at all if a dialog that opens was faster.
  const takeFocus = () => HTMLElement.prototype.focus.call(mathField, { preventScroll: true })
  mathField.addEventListener('pointerdown', takeFocus, { capture: true })
  mathField.focus = () => {
    takeFocus()
    mathField.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }
  const followKey = followScripts(mathField)
  mathField.addEventListener(
    'keydown',
    (event) => {
      followKey(event)
      const sign = keySigns[event.key]
      if (!sign) return
      mathField.insert(sign)
      event.preventDefault()
      event.stopPropagation()
    },
    { capture: true },
  )
  return mathField
}
