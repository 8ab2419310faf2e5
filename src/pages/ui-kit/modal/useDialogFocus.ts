import { useEffect, useRef } from 'react'
import { isCovered } from '@shared/isForArea'

/** What had the focus before each open dialog. */
const lastFocuses = new Map<Element, HTMLElement>()
/** The same of a dialog in whose place the next one is being drawn. */
let displaced: HTMLElement | undefined

/**
 * While the dialog covers the page, keys mustn't reach what lies behind it. They go to the dialog itself and not to one
 * of its buttons: a question may appear while the teacher types, and nothing of that may answer it.
 */
export function useDialogFocus(isTaken: boolean) {
  const panel = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const dialog = panel.current
    const activeElement = (dialog?.ownerDocument ?? document).activeElement as HTMLElement | null
    if (!isTaken || !dialog || dialog.contains(activeElement)) return
    lastFocuses.set(dialog, displaced ?? activeElement ?? document.body)
    displaced = undefined
    dialog.focus()
    return () => {
      const lastFocus = lastFocuses.get(dialog)!
      lastFocuses.delete(dialog)
      if (!isCovered(lastFocus)) return lastFocus.focus()
      // The answer has opened the next dialog, which has the focus by now and gives it back in turn.
      for (const [next, focus] of lastFocuses) if (dialog.contains(focus)) lastFocuses.set(next, lastFocus)
      displaced = lastFocus
      setTimeout(() => (displaced = undefined))
    }
  }, [isTaken])
  return panel
}
