import { convertLatexToMarkup } from 'mathlive'
import { useEffect, useRef, type CSSProperties, type RefObject } from 'react'
import { createPortal } from 'react-dom'
import { MathFunctionIcon } from '../MathFunctionIcon'
import {
  formulaKeyboardCommandKeys,
  formulaKeyboardKeys,
  type FormulaKey,
  type KeyboardCommand,
} from './formulaKeyboardKeys'

const keyboardSize = { width: 549, height: 223 }
const windowMargin = 30

interface FormulaKeyboardProps {
  /** The wanted top left corner in the window. */
  pos: { x: number; y: number }
  /** A press in here leaves the keyboard open. */
  keepOpenRef: RefObject<HTMLElement>
  onSelect(key: FormulaKey): void
  onCommand(command: KeyboardCommand): void
  onClose(): void
}

/** Inside the window. Where there is no room below the field it goes well above it. */
export function getPosition(
  { x, y }: FormulaKeyboardProps['pos'],
  window: { innerWidth: number; innerHeight: number },
) {
  const { width, height } = keyboardSize
  return {
    left: x + width > window.innerWidth ? window.innerWidth - width - windowMargin : x,
    top: y + height > window.innerHeight ? Math.max(window.innerHeight - width, 0) : y,
  }
}

/** Writes formulas without a keyboard on the desk. */
export function FormulaKeyboard({ pos, keepOpenRef, onSelect, onCommand, onClose }: FormulaKeyboardProps) {
  const box = useRef<HTMLDivElement>(null)
  const latestClose = useRef(onClose)
  useEffect(() => {
    latestClose.current = onClose
  })
  useEffect(() => {
    const handleWinMouseDown = (event: MouseEvent) => {
      const target = event.target as Node
      // The field keeps the focus.
      if (box.current!.contains(target)) event.preventDefault()
      else if (!keepOpenRef.current?.contains(target)) latestClose.current()
    }
    window.addEventListener('mousedown', handleWinMouseDown, true)
    return () => window.removeEventListener('mousedown', handleWinMouseDown, true)
  }, [keepOpenRef])

  return createPortal(
    <div ref={box} className="formula-keyboard" style={getPosition(pos, window)}>
      <div className="formula-keyboard-left">
        {formulaKeyboardKeys.map((key) => (
          <button
            key={key.face}
            type="button"
            className={key.isNumber ? 'number' : ''}
            style={key.face === '0' ? { gridColumn: 'span 2' } : undefined}
            onClick={() => onSelect(key)}
            // The faces are ours.
            // oxlint-disable-next-line react/no-danger
            dangerouslySetInnerHTML={{ __html: convertLatexToMarkup(key.face, { defaultMode: 'inline-math' }) }}
          />
        ))}
      </div>
      <div className="formula-keyboard-right">
        {formulaKeyboardCommandKeys.map(({ icon, command, text, color }) => (
          <button
            key={command}
            type="button"
            aria-label={text}
            style={{ color } satisfies CSSProperties}
            onClick={() => onCommand(command)}
          >
            <MathFunctionIcon type={icon} />
          </button>
        ))}
      </div>
    </div>,
    document.body,
  )
}
