import { useEffect, useLayoutEffect, useRef } from 'react'
import { isCovered } from '@shared/isForArea'

interface DialogKeys {
  onEscape?: () => void
  onEnter?: () => void
}

/** Enter pressed while a dialog appears was meant for what had the focus before. */
const settleMs = 300
const takesEnter = 'button, a, select, textarea, [contenteditable], [role=button], [role=combobox]'

/** Lists and calendars that a control has opened hear Escape, too, but later. */
const hasOpenList = (page: Document) =>
  [...page.querySelectorAll('.ant-dropdown, .ant-picker-dropdown, .ant-select-dropdown')].some((list) =>
    list.checkVisibility(),
  )

/** While the dialog covers the page, keys mustn't reach the button that has opened it. */
export function useDialogKeys(isTaken: boolean, { onEscape, onEnter }: DialogKeys) {
  const panel = useRef<HTMLDivElement>(null)
  const shownAt = useRef(0)
  useEffect(() => {
    const activeElement = (panel.current?.ownerDocument ?? document).activeElement as HTMLElement | null
    if (!isTaken) return
    shownAt.current = performance.now()
    if (panel.current!.contains(activeElement)) return
    panel.current!.focus()
    return () => {
      // The answer may have opened the next dialog, which has the focus by now.
      if (activeElement && !isCovered(activeElement)) activeElement.focus()
    }
  }, [isTaken])

  // With the drawing: a key pressed right after a change must hear of it.
  useLayoutEffect(() => {
    if (!isTaken) return
    const { ownerDocument: page } = panel.current!
    function listen(event: KeyboardEvent) {
      const target = event.target as Element
      const answer = event.key === 'Escape' ? onEscape : event.key === 'Enter' ? onEnter : undefined
      if (!answer || event.defaultPrevented || event.isComposing || event.repeat) return
      // The page itself has the focus once a button that had it is gone.
      const isOwn = target === page.body ? !isCovered(panel.current!) : panel.current!.contains(target)
      if (!isOwn) return
      if (event.key === 'Escape' && hasOpenList(page)) return
      if (event.key === 'Enter' && (target.closest(takesEnter) || performance.now() - shownAt.current < settleMs))
        return
      // Tells the dialogs below that the key is taken.
      event.preventDefault()
      answer()
    }
    page.addEventListener('keydown', listen)
    return () => page.removeEventListener('keydown', listen)
  })
  return panel
}
