import { useCallback, useEffect, useState } from 'react'
import { flushSync } from 'react-dom'

const headerPx = 40
/** The page around the table needs a moment to settle. */
const settleMs = 100
/** Narrower than any window, for one turn: a table takes new space only when its width changes. */
const narrow = '676px'

/** Fits the body of a table, which scrolls, to its container. `offset`: what else stands in there, in pixels. */
export function useTableHeight(offset = 0) {
  const [container, setContainer] = useState<HTMLElement | null>(null)
  const [tableHeight, setTableHeight] = useState<number | 'auto'>('auto')
  const [tableWidth, setTableWidth] = useState<typeof narrow | 'auto'>('auto')

  const updateTableHeight = useCallback(() => {
    if (!container) return
    const timer = setTimeout(() => setTableHeight(container.clientHeight - headerPx - offset), settleMs)
    return () => clearTimeout(timer)
  }, [container, offset])

  useEffect(() => {
    let stopMeasuring = updateTableHeight()
    let widening: ReturnType<typeof setTimeout> | undefined
    const resize = () => {
      stopMeasuring?.()
      stopMeasuring = updateTableHeight()
      flushSync(() => setTableWidth(narrow))
      clearTimeout(widening)
      widening = setTimeout(() => setTableWidth('auto'))
    }
    window.addEventListener('resize', resize)
    return () => {
      window.removeEventListener('resize', resize)
      stopMeasuring?.()
      clearTimeout(widening)
    }
  }, [updateTableHeight])

  return { tableHeight, tableWidth, container, setContainer, updateTableHeight }
}
