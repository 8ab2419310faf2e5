import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useService } from '../../../kernel/di/useService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { IGroupService } from '../../../kernel/ids/IGroupService'
import { os } from '../../../kernel/utils/os'
import { nextBatch } from './elementBatches'

const FIRST_BATCH = os.isLinux ? 5 : 10
const HEAVY_TYPES = new Set(['Table', 'MathFunction'])
const LARGEST_LIGHT_GROUP = 20
const LONGEST_WAIT_MS = 50

/**
 * The elements to draw now, so that a full slide doesn't hold up the page: a few at once, on every further frame twice
 * as many, and the slow ones when the page is idle. They stand in the order of the slide once all are there.
 */
export function useProgressiveElements(ids: readonly string[]): readonly string[] {
  const isHeavy = useIsHeavy()
  // In the order of their arrival.
  const [drawn, setDrawn] = useState<readonly string[]>(() => {
    const batch = ids.length > 0 ? nextBatch(ids, isHeavy, FIRST_BATCH) : undefined
    return batch?.when === 'frame' ? batch.ids : []
  })
  const batchSize = useRef(FIRST_BATCH)
  const cancelPending = useRef<() => void>()

  const drawnIds = new Set(drawn)
  const waiting = ids.filter((id) => !drawnIds.has(id))

  useLayoutEffect(() => {
    if (waiting.length === 0) {
      batchSize.current = FIRST_BATCH
      return
    }
    if (cancelPending.current) return
    const batch = nextBatch(waiting, isHeavy, batchSize.current)
    const show = () => {
      cancelPending.current = undefined
      batchSize.current = batch.when === 'frame' ? 2 * batchSize.current : 1
      // Left to React's own time, every batch would miss its frame.
      flushSync(() => setDrawn((current) => [...new Set([...current, ...batch.ids])]))
    }
    if (batch.when === 'frame') {
      const request = requestAnimationFrame(show)
      cancelPending.current = () => cancelAnimationFrame(request)
    } else {
      const request = requestIdleCallback(show, { timeout: LONGEST_WAIT_MS })
      cancelPending.current = () => cancelIdleCallback(request)
    }
  })
  useEffect(() => () => cancelPending.current?.(), [])

  if (waiting.length === 0) return ids
  const present = new Set(ids)
  return drawn.filter((id) => present.has(id))
}

function useIsHeavy() {
  const elements = useService(IElementService)
  const groups = useService(IGroupService)
  return (id: string) => {
    try {
      const [type] = elements.getElementTypesByIds([id])
      if (type === 'Group') return groups.getGroupedElementIds(id).length > LARGEST_LIGHT_GROUP
      return HEAVY_TYPES.has(type)
    } catch {
      // An element without a model draws next to nothing; it must not take the slide down.
      return false
    }
  }
}
