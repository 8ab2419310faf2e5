/*
 * A text button with an icon and a tooltip that guards its `onClick` by a turn. A click starts the
 * turn and is passed on; a timer ends the turn, and until then further clicks go nowhere. The turn
 * has a fixed length and doesn't wait for the work that `onClick` starts.
 */
import { Tooltip } from 'antd'
import { useEffect, useState, type MouseEvent } from 'react'
import { Button, type ButtonProps } from '../button/Button'
import { RefreshIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import styles from './RefreshBtn.module.css'

const turnMs = 1000

/** Turns once with each click; clicks during the turn are ignored. */
export function RefreshBtn({ className, onClick, ...props }: Omit<ButtonProps, 'type'>) {
  const [isTurning, setTurning] = useState(false)
  useEffect(() => {
    if (!isTurning) return
    const timer = setTimeout(() => setTurning(false), turnMs)
    // Stops the timer if the button goes away in the middle of a turn.
    return () => clearTimeout(timer)
  }, [isTurning])

  function refresh(event: MouseEvent<HTMLButtonElement>) {
    if (isTurning) return
    setTurning(true)
    onClick?.(event)
  }

  // The caller's props come after `aria-label` and may replace it, but can't replace `type`.
  return (
    <Tooltip title="刷新" arrow={false} mouseEnterDelay={1}>
      <Button
        aria-label="刷新"
        {...props}
        type="text"
        className={joinClasses(styles.refreshButton, className)}
        onClick={refresh}
      >
        <RefreshIcon className={joinClasses(styles.refreshIcon, isTurning && styles.rotate)} />
      </Button>
    </Tooltip>
  )
}
