import { useEffect, useRef, useState, type KeyboardEvent } from 'react'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { MathFunctionIcon } from '../MathFunctionIcon'
import type { MathFunctionItem } from '../MathFunctionItem'
import { FormulaKeyboard } from './FormulaKeyboard'
import type { FormulaKey, KeyboardCommand } from './formulaKeyboardKeys'
import { useMathField, type FormulaChange } from './useMathField'

interface FormulaInputProps {
  item: MathFunctionItem
  /** The dialog around it has opened. */
  isShown: boolean
  onChange(change: FormulaChange): void
}

/** The field for one function. It says that a formula can't be read once it's left. */
export function FormulaInput({ item, isShown, onChange }: FormulaInputProps) {
  const i18n = useService(II18ner)
  const wrapper = useRef<HTMLDivElement>(null)
  const [keyboardPos, setKeyboardPos] = useState<{ x: number; y: number }>()
  const { host, field, isFocus } = useMathField(item, isShown, onChange)

  const isKeyboardOpen = keyboardPos !== undefined
  const updateKeyBoardPos = () => {
    const { left, bottom } = wrapper.current!.getBoundingClientRect()
    setKeyboardPos({ x: left, y: bottom + 10 })
  }
  useEffect(() => {
    if (!isKeyboardOpen) return undefined
    window.addEventListener('resize', updateKeyBoardPos)
    return () => window.removeEventListener('resize', updateKeyBoardPos)
  }, [isKeyboardOpen])
  const handleKeyBoardOpen = () => {
    updateKeyBoardPos()
    field.current?.focus()
  }
  const handleEnter = () => {
    setKeyboardPos(undefined)
    field.current?.blur()
  }
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return
    // The dialog would insert the functions or close, and the field would take LaTeX after Escape.
    event.stopPropagation()
    handleEnter()
  }
  const handleKeySelect = ({ latex }: FormulaKey) => field.current?.insert(latex, { selectionMode: 'placeholder' })
  const handleCommand = (command: KeyboardCommand) =>
    command === 'confirm' ? handleEnter() : field.current?.executeCommand(command)

  const isError = !isFocus && !item.isVaild
  return (
    <div ref={wrapper} className={`formula-editor ${isError ? 'isError' : ''}`}>
      {item.latex === '' && (
        <span className="function-input-placeholder">{i18n.formatMessage('mathFunc:placeHolder')}</span>
      )}
      <div ref={host} className="formula-editor-input" onKeyDownCapture={handleKeyDown} />
      <button
        type="button"
        className={`formula-editor-icon ${isKeyboardOpen ? 'active' : ''}`}
        aria-label={i18n.formatMessage('mathFunc:keyboard')}
        onMouseDown={(event) => event.preventDefault()}
        onClick={handleKeyBoardOpen}
      >
        <MathFunctionIcon type="ic_keyboard_normal" />
      </button>
      {isError && <p role="alert">{i18n.formatMessage('mathFunc:invalid')}</p>}
      {keyboardPos && (
        <FormulaKeyboard
          pos={keyboardPos}
          keepOpenRef={wrapper}
          onSelect={handleKeySelect}
          onCommand={handleCommand}
          onClose={() => setKeyboardPos(undefined)}
        />
      )}
    </div>
  )
}
