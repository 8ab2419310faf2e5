/*
 * Renders one relation line with its label and, while it can be edited, the handles of its four
 * points. A press on any of these goes through one check and then to `dragRelation`, which reports
 * each new curve back into local state. That curve stands in for the one of the layout until the
 * drag ends, so line, label and handles move together before anything is stored. Cutting by
 * keyboard is bound to the document for as long as the line is editable.
 */
import { useEffect, useState, type MouseEvent, type ReactNode } from 'react'
import { isForStage } from '../../../../kernel/utils/isForStage'
import { ctrlOrCommandKeydown } from '../../../../kernel/utils/modifierKeys'
import type { NodeBox } from '../../lines/paths'
import type { TopicSkin } from '../../records/topicRecords'
import { relationLabelBox, type DrawnRelation } from '../../relations/relationBoxes'
import type { RelationCurve } from '../../relations/relationGeometry'
import { topicLineColor } from '../../skins/nodeColors'
import type { TopicController } from '../../TopicController'
import { dragRelation, type RelationDragType } from './dragRelation'
import { RelationCurveView } from './RelationCurveView'

interface RelationLineEditorProps {
  topic: TopicController
  /** One of those of the layout. */
  relation: DrawnRelation
  skin: TopicSkin
  isSelected: boolean
  /** Draws the label there. */
  children(label: NodeBox): ReactNode
}

/** A relation line whose label and arrow can be dragged, and while it is selected all its points. */
export function RelationLineEditor({ topic, relation, skin, isSelected, children }: RelationLineEditorProps) {
  // Undefined outside a drag. `dragRelation` clears it on release and on undo, and the curve of
  // the layout shows again.
  const [dragged, setDragged] = useState<RelationCurve>()
  const curve = dragged ?? relation.curve
  const { nodeSaveInfo } = relation
  const labelId = nodeSaveInfo.nodeId
  const isEditable = isSelected && !topic.isPlay()
  useCutByKey(topic, labelId, isEditable)

  // Makes the handler for one part of the line: an index for a point, 'label' for the text. The
  // arrow passes 3, the same as the handle of the end point.
  const press = (dragType: RelationDragType) => (event: MouseEvent) => {
    // The slide would take a press beside the nodes as one on itself.
    if (dragType !== 'label') event.stopPropagation()
    // Checked at each press, as these states can change without a new render of this component.
    const isFixed = topic.isPlay() || topic.isCreatingRelationNode() || topic.isMultipleSelected()
    if (isFixed || event.button !== 0 || topic.getIsEditing(labelId)) return
    dragRelation(topic, relation, dragType, event.nativeEvent, setDragged)
  }
  return (
    <div className="topic-relation">
      <RelationCurveView curve={curve} color={topicLineColor(skin)} onArrowPress={press(3)} />
      <div onMouseDownCapture={press('label')}>{children(relationLabelBox({ nodeSaveInfo, curve }))}</div>
      {isEditable && <RelationHandles curve={curve} press={press} />}
    </div>
  )
}

/** A line is cut with its whole map. */
function useCutByKey(topic: TopicController, labelId: string, isEditable: boolean) {
  useEffect(() => {
    if (!isEditable) return undefined
    // Listens in the capture phase on the document, so it runs before handlers deeper in the page.
    // The event is stopped only after a cut; with a falsy result it goes on to whatever else
    // handles the key.
    const cut = (event: KeyboardEvent) => {
      if (event.key !== 'x' || !ctrlOrCommandKeydown(event) || !isForStage(event)) return
      if (!topic.cutRelationNode(labelId)) return
      event.preventDefault()
      event.stopPropagation()
    }
    document.addEventListener('keydown', cut, true)
    // The capture flag must be the same as when adding, or the listener would stay.
    return () => document.removeEventListener('keydown', cut, true)
  }, [topic, labelId, isEditable])
}

interface RelationHandlesProps {
  curve: RelationCurve
  press(dragType: RelationDragType): (event: MouseEvent) => void
}

function RelationHandles({ curve, press }: RelationHandlesProps) {
  // The order is fixed: start, its control point, the control point of the end, end. Indexes 0 to
  // 3 double as drag types.
  const [start, control1, control2, end] = curve
  return (
    <svg className="topic-relation-curve">
      <line x1={start.x} y1={start.y} x2={control1.x} y2={control1.y} />
      <line x1={control2.x} y1={control2.y} x2={end.x} y2={end.y} />
      {([0, 1, 2, 3] as const).map((dragType) => (
        <circle
          key={dragType}
          className={dragType === 1 || dragType === 2 ? 'is-control' : undefined}
          cx={curve[dragType].x}
          cy={curve[dragType].y}
          r={4}
          onMouseDownCapture={press(dragType)}
        />
      ))}
    </svg>
  )
}
