import {
  forwardRef,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
  type CSSProperties,
  type FocusEvent,
  type KeyboardEvent,
} from 'react'
import { CloseCircleIcon, PasswordHiddenIcon, PasswordShownIcon, SearchIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import styles from './TextInput.module.css'

export interface TextInputProps {
  /** Absent: the input keeps its own text, beginning with `initialValue`. */
  value?: string
  initialValue?: string
  /** What an input method composes counts once it is finished. */
  onChange?: (event: { target: HTMLInputElement }) => void
  onBlur?: (event: FocusEvent<HTMLInputElement>) => void
  onFocus?: (event: FocusEvent<HTMLInputElement>) => void
  /** Not for the Enter that ends a composition. */
  onEnter?: (event: KeyboardEvent<HTMLInputElement>) => void
  placeholder?: string
  maxLength?: number
  disabled?: boolean
  type?: 'text' | 'search' | 'password'
  /** A password that nobody may look at: without the eye that shows it. */
  alwaysMasked?: boolean
  allowClear?: boolean
  /** Shows the length beside `maxLength`. */
  showCount?: boolean
  autoFocus?: boolean
  /** Selects the whole text with each focus. */
  autoSelect?: boolean
  /** Keeps a line for `errorText` below the field. */
  allowError?: boolean
  errorText?: string
  errorClassName?: string
  errorStyle?: CSSProperties
  className?: string
  style?: CSSProperties
}

export interface TextInputHandle {
  input: HTMLInputElement | null
  /** These two don't call `onChange`. */
  setValue: (text: string) => void
  clear: () => void
  blur: () => void
}

/** A window that has just opened takes the focus itself first. */
const autoFocusMs = 100

export const TextInput = forwardRef<TextInputHandle, TextInputProps>(function TextInput(props, ref) {
  const { value, initialValue, type, disabled, maxLength, allowClear, showCount, autoFocus, autoSelect } = props
  const { allowError, errorText } = props
  const input = useRef<HTMLInputElement>(null)
  const [ownText, setOwnText] = useState(value ?? initialValue ?? '')
  /** The text while an input method is composing. */
  const [composed, setComposed] = useState<string>()
  const [isPlain, setPlain] = useState(false)
  const text = composed ?? value ?? ownText
  // The error line below the field has a height of its own.
  const { height, ...style } = props.style ?? {}

  useEffect(() => {
    if (!autoFocus) return
    const focusedBefore = document.activeElement
    const timer = setTimeout(() => {
      const { activeElement } = document
      // Somebody may be typing into another field by now.
      if (activeElement === focusedBefore || !activeElement?.matches('input, textarea')) input.current?.focus()
    }, autoFocusMs)
    return () => clearTimeout(timer)
    // Only when it is first shown.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [])

  function setValue(next: string) {
    if (input.current) input.current.value = next
    setComposed(undefined)
    setOwnText(next)
  }
  useImperativeHandle(ref, () => ({
    input: input.current,
    setValue,
    clear: () => setValue(''),
    blur: () => input.current?.blur(),
  }))

  function change(target: HTMLInputElement) {
    setComposed(undefined)
    setOwnText(target.value)
    props.onChange?.({ target })
  }

  function pressKey(event: KeyboardEvent<HTMLInputElement>) {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing || event.repeat || !props.onEnter) return
    // Whatever has the focus by then mustn't take it, too.
    event.preventDefault()
    props.onEnter(event)
  }

  function clearByIcon() {
    if (!input.current) return
    setValue('')
    props.onChange?.({ target: input.current })
    input.current.focus()
  }

  return (
    <div className={joinClasses(styles.wrapper, props.className)} style={style}>
      <label
        className={joinClasses(
          styles.field,
          type === 'search' && styles.search,
          disabled && styles.disabled,
          allowError && errorText && styles.error,
        )}
        style={{ height }}
      >
        <input
          ref={input}
          type={type === 'password' && !isPlain ? 'password' : 'text'}
          role={type === 'search' ? 'searchbox' : undefined}
          value={text}
          placeholder={props.placeholder}
          maxLength={maxLength}
          disabled={disabled}
          spellCheck={false}
          aria-invalid={Boolean(allowError && errorText)}
          onChange={({ target, nativeEvent }) =>
            (nativeEvent as InputEvent).isComposing ? setComposed(target.value) : change(target)
          }
          onCompositionEnd={({ currentTarget }) => change(currentTarget)}
          onFocus={(event) => {
            if (autoSelect) event.target.select()
            props.onFocus?.(event)
          }}
          onBlur={props.onBlur}
          onKeyDown={pressKey}
        />
        {allowClear && text && !disabled && (
          <button type="button" className={styles.tool} title="清空" tabIndex={-1} onClick={clearByIcon}>
            <CloseCircleIcon />
          </button>
        )}
        {type === 'password' && !props.alwaysMasked && (
          <button type="button" className={styles.tool} onClick={() => setPlain(!isPlain)}>
            {isPlain ? <PasswordShownIcon /> : <PasswordHiddenIcon />}
          </button>
        )}
        {showCount && (
          <span className={styles.count}>
            {text.length}/{maxLength}
          </span>
        )}
        {type === 'search' && <SearchIcon className={styles.searchIcon} />}
      </label>
      {allowError && (
        <div className={joinClasses(styles.errorText, props.errorClassName)} style={props.errorStyle}>
          {errorText}
        </div>
      )}
    </div>
  )
})
