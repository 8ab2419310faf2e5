import { Tooltip, type TooltipProps } from 'antd'
import { forwardRef, type ReactNode, useState } from 'react'
import { Button, type ButtonProps, joinClasses } from '@pages/ui-kit'
import styles from './IconToolButton.module.css'

interface IconToolButtonProps extends ButtonProps {
  title: string
  placement?: TooltipProps['placement']
  /** The icon. */
  children: ReactNode
}

/** A tool of a table's row, named by a tooltip. */
export const IconToolButton = forwardRef<HTMLButtonElement, IconToolButtonProps>(function IconToolButton(props, ref) {
  const { title, placement = 'bottomLeft', type = 'text', className, children, ...rest } = props
  // A menu that a click opens stands where the tooltip would.
  const [isClicked, setClicked] = useState(false)
  return (
    <Tooltip
      title={isClicked ? undefined : title}
      placement={placement}
      arrow={false}
      mouseEnterDelay={1}
      // The mouse goes through it, on to the next row.
      styles={{ root: { paddingTop: placement === 'bottomLeft' ? 7 : undefined, pointerEvents: 'none' } }}
    >
      <Button
        {...rest}
        ref={ref}
        type={type}
        aria-label={title}
        className={joinClasses(styles.tool, className)}
        onClick={(event) => {
          setClicked(true)
          rest.onClick?.(event)
        }}
        onMouseLeave={() => setClicked(false)}
      >
        <span className={styles.icon}>{children}</span>
      </Button>
    </Tooltip>
  )
})
