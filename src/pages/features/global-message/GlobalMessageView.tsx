/*
 * Draws one message with its sign, text and optional buttons, and fits the window around it. The
 * line's element is observed, and each change of its width goes to fitWindow, which decides
 * whether the window has to change.
 */
import { useLayoutEffect, useRef } from 'react'
import { Button, CloseIcon, EllipsisText, joinClasses, NoticeIcon, SuccessIcon } from '@pages/ui-kit'
import { type ChildWindowObject, useCurrentWindow } from '@pages/window-system'
import type { GlobalMessageTask } from './globalMessages'
import styles from './GlobalMessageView.module.css'

interface GlobalMessageViewProps {
  task: GlobalMessageTask
  onClose: () => void
}

export function GlobalMessageView({ task: { msg, options }, onClose }: GlobalMessageViewProps) {
  const { type = 'success', showMore, closable, onMore, position } = options
  const line = useFittingWindow(position?.top)
  // Only success has its own sign; the other types share one and differ by their style class.
  const Icon = type === 'success' ? SuccessIcon : NoticeIcon
  return (
    <div ref={line} className={styles.line}>
      <Icon className={joinClasses(styles.icon, styles[type])} />
      <EllipsisText ellipsis text={msg} className={styles.text} />
      {showMore && (
        <Button type="link" size="small" className={styles.more} onClick={onMore}>
          查看
        </Button>
      )}
      {closable && (
        <Button type="text" size="small" className={styles.close} title="关闭" onClick={onClose}>
          <CloseIcon />
        </Button>
      )}
    </div>
  )
}

/** A window that is only a little wider than its text stays as it is. */
const slackPx = 10

export function fitWindow(currentWindow: ChildWindowObject, lineWidth: number, top = 40) {
  const { width, height } = currentWindow.getRect()
  // A line wider than the window resizes it, and so does one narrower by slackPx or more. At 200
  // pixels a line of 195 changes nothing and one of 201 widens it; at 201 a line of 191 is exactly
  // 10 less and narrows it.
  if (width >= lineWidth && width - lineWidth < slackPx) return
  void currentWindow.setSize(Math.round(lineWidth), height, { horizontal: 'center', top })
}

/** Keeps the window as wide as the element that takes the ref. */
function useFittingWindow(top?: number) {
  const { currentWindow } = useCurrentWindow()
  const line = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    // Without a window there is nothing to fit yet; the effect runs again when currentWindow
    // arrives.
    if (!currentWindow || !line.current) return
    // An observer also reports once when it starts, so the first fit needs no call of its own.
    const observer = new ResizeObserver(([{ borderBoxSize }]) =>
      fitWindow(currentWindow, borderBoxSize[0].inlineSize, top),
    )
    observer.observe(line.current)
    return () => observer.disconnect()
  }, [currentWindow, top])
  return line
}
