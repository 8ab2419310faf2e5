import { forwardRef } from 'react'
import { Button, type ButtonProps, joinClasses, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import styles from './IconButton.module.css'

interface IconButtonProps extends Pick<ButtonProps, 'onClick' | 'className' | 'style' | 'children'> {
  iconName: ToolIconName
  /** Its activity runs. */
  active?: boolean
}

/** A tool of the running class. */
export const IconButton = forwardRef<HTMLButtonElement, IconButtonProps>(function IconButton(props, ref) {
  const { iconName, active, className, ...button } = props
  return (
    <Button
      {...button}
      ref={ref}
      type={active ? 'primary' : 'default'}
      takesOneClick
      className={joinClasses(styles.button, active && styles.active, className)}
      icon={<ToolIcon name={iconName} active={active} className={styles.icon} />}
    />
  )
})
