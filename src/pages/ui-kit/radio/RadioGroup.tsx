/*
 * Hands the chosen value and a way to choose another to the radios inside it, through the context.
 * The owner holds the value: without a new `value` after `onChange`, the old radio stays checked.
 */
import { useMemo, type CSSProperties, type ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import { RadioGroupContext, type RadioValue } from './Radio'
import styles from './Radio.module.css'

export interface RadioGroupProps<Value extends RadioValue> {
  value?: Value
  onChange?: (value: Value) => void
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

export function RadioGroup<Value extends RadioValue>(props: RadioGroupProps<Value>) {
  // The memo keeps the context steady while `value` and `onChange` stay the same; an `onChange`
  // written inline renews it with each drawing.
  const { value, onChange, className, style, children } = props
  // A group's radios carry its own kind of value.
  const group = useMemo(
    () => ({ value, choose: (chosen?: RadioValue) => onChange?.(chosen as Value) }),
    [value, onChange],
  )
  return (
    <RadioGroupContext.Provider value={group}>
      <div className={joinClasses(styles.group, className)} style={style} role="radiogroup">
        {children}
      </div>
    </RadioGroupContext.Provider>
  )
}
