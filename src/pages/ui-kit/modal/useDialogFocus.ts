import { useEffect, useRef } from 'react'
import { isCovered } from '@shared/isForArea'

/**
 * While the dialog covers the page, keys mustn't reach what lies behind it. They go to the dialog itself and not to one
 * of its buttons: a question may appear while the teacher types, and nothing of that may answer it.
 */
export function useDialogFocus(isTaken: boolean) {
  const panel = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const activeElement = (panel.current?.ownerDocument ?? document).activeElement as HTMLElement | null
    if (!isTaken || panel.current!.contains(activeElement)) return
    panel.current!.focus()
    return () => {
      // The answer may have opened the next dialog, which has the focus by now.
      if (activeElement && !isCovered(activeElement)) activeElement.focus()
    }
  }, [isTaken])
  return panel
}
