/*
 * Draws one radio that stands alone or in a group. Alone, it shows `checked` and reports through
 * `onCheck`; in a group, the context decides what is checked and is also told of the choice. It
 * keeps no state, so the dot moves only when the owner passes a new value.
 */
import {
  createContext,
  useContext,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type SyntheticEvent,
} from 'react'
import { joinClasses } from '../joinClasses'
import styles from './Radio.module.css'

export type RadioValue = string | number | boolean

export interface RadioProps {
  value?: RadioValue
  checked?: boolean
  /** It was chosen and wasn't checked before. */
  onCheck?: (value: RadioValue | undefined) => void
  onClick?: (event: SyntheticEvent) => void
  children?: ReactNode
  className?: string
  extraClass?: string
}

interface Group {
  value: RadioValue | undefined
  choose: (value: RadioValue | undefined) => void
}

/** The group around a radio decides whether it is checked. */
export const RadioGroupContext = createContext<Group | undefined>(undefined)

export function Radio({ value, checked, onCheck, onClick, children, className, extraClass }: RadioProps) {
  const group = useContext(RadioGroupContext)
  // In a group the radio's own `checked` is ignored. The comparison is strict: 1 and "1" are
  // different choices.
  const isChecked = group ? group.value === value : Boolean(checked)

  function choose(event: MouseEvent | KeyboardEvent) {
    event.stopPropagation()
    // `onClick` hears every choice, even of a checked radio, while `onCheck` and the group hear
    // only of a change.
    onClick?.(event)
    if (isChecked) return
    onCheck?.(value)
    group?.choose(value)
  }

  return (
    <label
      className={joinClasses(styles.radio, className, extraClass)}
      role="radio"
      aria-checked={isChecked}
      tabIndex={0}
      onClick={choose}
      onKeyDown={(event) => event.key === ' ' && choose(event)}
    >
      <span className={joinClasses(styles.dot, isChecked && styles.checked)} />
      {children}
    </label>
  )
}
