import { useEffect } from 'react'
import type { Rect } from '../../../../kernel/base/PositionInfo'
import { useService } from '../../../../kernel/di/useService'
import { ISelectionService } from '../../../../kernel/ids/ISelectionService'
import { bottomOf, hasPlace, rightOf, type NodeBox } from '../../lines/paths'
import { relationLabelBox } from '../../relations/relationBoxes'
import { pointInRect } from '../../relations/relationGeometry'
import type { TopicController } from '../../TopicController'
import type { TopicModel } from '../../TopicModel'

/** The smallest rubber band. A click covers a point. */
const BAND_SIZE = 10

/** A band around nodes selects them. None stays selected when the map no longer is, or no longer alone. */
export function useBandSelection({ id, ctrlElement: topic }: TopicModel) {
  const selection = useService(ISelectionService)
  useEffect(() => {
    const subscription = selection.onSelectedElementChange(({ newSelectedElementIds: [first, ...others], range }) => {
      if (first !== id || others.length > 0) {
        if (topic.getSelectedIds().length === 0) return
        topic.endTextEditing()
        topic.setSelectNodes([])
      } else if (range && Math.max(range.width, range.height) > BAND_SIZE) {
        topic.setSelectNodes(nodesInBand(topic, range))
      }
    })
    return () => subscription.dispose()
  }, [id, topic, selection])
}

/** Those with a corner in the band, which is in slide coordinates. */
function nodesInBand(topic: TopicController, band: Rect): string[] {
  const { x, y } = topic.getPositionInfo()
  const { nodeList, summarizeNodes, relations } = topic.getLayout()
  const isInBand = (box: NodeBox) =>
    [box.left, rightOf(box)].some((left) =>
      [box.top, bottomOf(box)].some((top) => pointInRect(band, { x: x + left, y: y + top })),
    )
  const labels = relations.filter((relation) => isInBand(relationLabelBox(relation)))
  return [
    ...[...nodeList, ...summarizeNodes.filter(hasPlace)].filter(isInBand).map(({ nodeId }) => nodeId),
    ...labels.map(({ nodeSaveInfo }) => nodeSaveInfo.nodeId),
  ]
}
