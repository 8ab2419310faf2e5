import { useEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import type { Size } from '../../../kernel/base/PositionInfo'
import { updateBatcher } from '../../../kernel/container/updateBatcher'
import type { TopicController } from '../TopicController'

/** Begins to measure a node's box, and gives the way to stop. */
export type MeasureNode = (nodeId: string, box: HTMLElement) => () => void

/**
 * Boxes are as large as their content, and the layout follows them. Browsers tell of all new sizes at once and before
 * they show them, so the map never appears with nodes in the wrong places.
 */
export function useNodeSizes(topic: TopicController): MeasureNode {
  const [{ observer, measure }] = useState(() => {
    const nodeIds = new Map<Element, string>()
    const observer = new ResizeObserver((entries) => {
      const sizes = new Map<string, Size>()
      for (const { target } of entries) {
        const { offsetWidth: width, offsetHeight: height } = target as HTMLElement
        // Boxes on a hidden slide have no size.
        if (width > 0) sizes.set(nodeIds.get(target)!, { width, height })
      }
      topic.setNodeSizes(sizes)
      flushSync(() => updateBatcher.release())
    })
    const measure: MeasureNode = (nodeId, box) => {
      nodeIds.set(box, nodeId)
      // Another skin may change the border and the space inside it alone.
      observer.observe(box, { box: 'border-box' })
      return () => {
        nodeIds.delete(box)
        observer.unobserve(box)
      }
    }
    return { observer, measure }
  })
  useEffect(() => () => observer.disconnect(), [observer])
  return measure
}
