import type { CSSProperties, MouseEvent, ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import { useFollowingState } from '../useFollowingState'
import styles from './Checkbox.module.css'

export interface CheckboxProps {
  checked?: boolean
  /** Some of what it stands for is chosen. */
  indeterminate?: boolean
  disabled?: boolean
  onChange?: (checked: boolean) => void
  children?: ReactNode
  className?: string
  style?: CSSProperties
}

export function Checkbox({
  checked = false,
  indeterminate,
  disabled,
  onChange,
  children,
  className,
  style,
}: CheckboxProps) {
  const [isChecked, setChecked] = useFollowingState(checked)

  function toggle(event: MouseEvent) {
    event.stopPropagation()
    if (disabled) return
    setChecked(!isChecked)
    onChange?.(!isChecked)
  }

  const look = indeterminate ? styles.indeterminate : isChecked && styles.checked
  return (
    <button
      type="button"
      role="checkbox"
      aria-checked={indeterminate ? 'mixed' : isChecked}
      aria-disabled={disabled || undefined}
      className={joinClasses(styles.checkbox, disabled && styles.disabled)}
      onClick={toggle}
    >
      <span className={joinClasses(styles.box, look, className)} style={style} />
      {children}
    </button>
  )
}
