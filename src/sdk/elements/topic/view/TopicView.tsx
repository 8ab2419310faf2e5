/*
 * Puts a working map together: lines, nodes, summaries, relations, and on top of these the
 * switches, tabs and drag preview. The layout from the controller says where things are, and the
 * state of the model says what is selected. Presses on nodes go to one `NodeDrag`, which tells
 * this view and the preview layer what is being dragged.
 */
import { useEffect, useState, useSyncExternalStore } from 'react'
import { os } from '../../../kernel/utils/os'
import { RelationCreationView } from '../editing/relations/RelationCreationView'
import { RelationLineEditor } from '../editing/relations/RelationLineEditor'
import { useRelationStart } from '../editing/relations/useRelationStart'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { SummaryLine } from '../lines/SummaryLine'
import { TopicLines } from '../lines/TopicLines'
import { hasPlace } from '../lines/paths'
import type { TopicModel } from '../TopicModel'
import { DragPreviewLayer } from './drag/DragPreviewLayer'
import { NodeDrag } from './drag/NodeDrag'
import { ExpandSwitches } from './ExpandSwitch'
import { NodeCreateButtons } from './NodeCreateButton'
import { EditableNodeText, ReadOnlyNodeText } from './NodeText'
import { useBandSelection } from './selection/useBandSelection'
import './Topic.css'
import { TopicNodeView } from './TopicNodeView'
import { useNodeSizes } from './useNodeSizes'

/** A map that the mouse and the keyboard work on. All places are from the centre of the root. */
export function TopicView({ model }: { model: TopicModel }) {
  const { ctrlElement: topic } = model
  const { skin, selectNodes, currentHoverNodeId } = model.data.stateData
  const { nodeList, summarizeNodes, lines, relations } = topic.getLayout()
  const isPlaying = topic.isPlay()
  const isDrawingRelation = useRelationStart(topic) !== undefined
  const measure = useNodeSizes(topic)
  // Made once and kept, because it holds the state of a running drag. A new one at each render
  // would lose that and make every node draw again.
  const [drag] = useState(() => new NodeDrag(topic))
  // Safe to pass unbound, as both are arrow fields. The getter returns the same array until the
  // drag changes, which React requires of a snapshot.
  const draggedIds = useSyncExternalStore(drag.subscribe, drag.getDraggedIds)
  useBandSelection(model)
  useEffect(() => topic.initSelected(), [topic])

  // A selected summary or relation label is not in `nodeList`, so it gets no create tabs. Neither
  // does a selection of several nodes.
  const onlySelected = selectNodes.length === 1 && nodeList.find(({ nodeId }) => nodeId === selectNodes[0])
  const canCreate = !isPlaying && !os.isMobile && !isDrawingRelation && draggedIds.length === 0
  // A new object each time does no harm: it is spread into props, and the memo compares them one
  // by one.
  const shared = { model, skin, drag, measure, NodeText: isPlaying ? ReadOnlyNodeText : EditableNodeText }
  // While a relation line is drawn, the node under the pointer wears the mark of selection in
  // place of the selected ones.
  const marksOf = (nodeId: string) => ({
    isSelected: isDrawingRelation ? nodeId === currentHoverNodeId : selectNodes.includes(nodeId),
    isDragged: draggedIds.includes(nodeId),
  })
  return (
    <div className="topic-out-container">
      <TopicLines lines={lines} skin={skin} />
      {nodeList.map((node) => (
        <TopicNodeView key={node.nodeId} node={node} {...shared} {...marksOf(node.nodeId)} />
      ))}
      {summarizeNodes.filter(hasPlace).map((summary) => (
        <TopicNodeView key={summary.nodeId} node={{ ...summary, level: 1 }} {...shared} {...marksOf(summary.nodeId)}>
          <SummaryLine node={summary} skin={skin} />
        </TopicNodeView>
      ))}
      {relations.map((relation) => {
        // The label's id stands for the whole relation: selecting or dragging it marks both the
        // line editor and the label.
        const label = relation.nodeSaveInfo
        const marks = marksOf(label.nodeId)
        return (
          <RelationLineEditor key={label.nodeId} topic={topic} relation={relation} skin={skin} {...marks}>
            {(box) => <TopicNodeView node={{ ...label, ...box, level: 1 }} {...shared} {...marks} />}
          </RelationLineEditor>
        )
      })}
      <RelationCreationView topic={topic} />
      {nodeList.filter(hasChildren).map((node) => (
        <ExpandSwitches key={node.nodeId} topic={topic} node={node} skin={skin} />
      ))}
      {onlySelected && canCreate && <NodeCreateButtons topic={topic} node={onlySelected} />}
      <DragPreviewLayer model={model} drag={drag} />
    </div>
  )
}

/** Hidden ones too. */
const hasChildren = ({ realChildren }: LaidOutNode) => realChildren.length > 0
