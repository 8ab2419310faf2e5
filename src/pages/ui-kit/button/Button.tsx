import { forwardRef, type CSSProperties, type MouseEventHandler, type ReactElement, type ReactNode } from 'react'
import styles from './Button.module.css'
import { onFirstClick } from './onFirstClick'

export interface ButtonProps {
  type?: 'default' | 'primary' | 'text' | 'link'
  size?: 'small' | 'normal' | 'large'
  circle?: boolean
  /** Ends or deletes. */
  danger?: boolean
  icon?: ReactElement
  disabled?: boolean
  /** The second click of a double click does nothing. So it is with primary buttons, which decide something. */
  takesOneClick?: boolean
  title?: string
  /** Names a button that shows nothing but an icon. */
  'aria-label'?: string
  className?: string
  style?: CSSProperties
  onClick?: MouseEventHandler<HTMLButtonElement>
  onDoubleClick?: MouseEventHandler<HTMLButtonElement>
  onMouseUp?: MouseEventHandler<HTMLButtonElement>
  onMouseLeave?: MouseEventHandler<HTMLButtonElement>
  onContextMenu?: MouseEventHandler<HTMLButtonElement>
  children?: ReactNode
}

export const Button = forwardRef<HTMLButtonElement, ButtonProps>(function Button(props, ref) {
  const {
    type = 'default',
    size = 'normal',
    circle,
    danger,
    icon,
    disabled,
    takesOneClick = type === 'primary',
    className,
    children,
    ...attributes
  } = props
  const classes = [
    styles.button,
    styles[type],
    styles[size],
    disabled && styles[`${type}-disabled`],
    circle && styles.circle,
    danger && !disabled && styles.danger,
    className,
  ]
  return (
    // Not natively disabled: it keeps the focus, its title and its context menu. Tooltips add listeners of their own.
    <button
      {...attributes}
      ref={ref}
      type="button"
      className={classes.filter(Boolean).join(' ')}
      aria-disabled={disabled || undefined}
      onClick={disabled ? undefined : takesOneClick ? onFirstClick(props.onClick) : props.onClick}
      onDoubleClick={disabled ? undefined : props.onDoubleClick}
      onMouseUp={disabled ? undefined : props.onMouseUp}
    >
      {icon && <span className={styles.icon}>{icon}</span>}
      {children}
    </button>
  )
})
