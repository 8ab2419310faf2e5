/*
 * Draws a map without anything to press, drag or measure. The places come from the same layout as
 * in the working view, but the boxes keep the sizes which that layout gives them. Lines come
 * first, then the nodes of the tree, the summaries that have a place, and the relations with their
 * labels.
 */
import type { ReactNode } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { NodeMediaList } from '../editing/media/NodeMediaList'
import { NodeMaskView } from '../editing/NodeMaskView'
import { RelationCurveView } from '../editing/relations/RelationCurveView'
import { hasPlace } from '../lines/paths'
import { SummaryLine } from '../lines/SummaryLine'
import { TopicLines } from '../lines/TopicLines'
import { relationLabelBox } from '../relations/relationBoxes'
import { nodeBoxStyle, topicLineColor } from '../skins/nodeColors'
import type { TopicModel } from '../TopicModel'
import { CentredNodeText, StaticNodeText } from './NodeText'
import './Topic.css'
import type { DrawnNode } from './TopicNodeView'

/** The picture of a map, for thumbnails, previews and shadows. */
export function TopicPureRenderer({ model }: { model: TopicModel }) {
  const { skin } = model.data.stateData
  const { nodeList, summarizeNodes, lines, relations } = model.ctrlElement.getLayout()
  // Summaries and labels are not in the tree and are given level 1 here, which decides their look.
  // A label also needs its box worked out from the relation.
  return (
    <div className="topic-out-container">
      <TopicLines lines={lines} skin={skin} />
      {nodeList.map((node) => (
        <PureNode key={node.nodeId} model={model} node={node} />
      ))}
      {summarizeNodes.filter(hasPlace).map((summary) => (
        <PureNode key={summary.nodeId} model={model} node={{ ...summary, level: 1 }}>
          <SummaryLine node={summary} skin={skin} />
        </PureNode>
      ))}
      {relations.map((relation) => (
        <div key={relation.nodeSaveInfo.nodeId} className="topic-relation">
          <RelationCurveView curve={relation.curve} color={topicLineColor(skin)} />
          <PureNode model={model} node={{ ...relation.nodeSaveInfo, ...relationLabelBox(relation), level: 1 }} />
        </div>
      ))}
    </div>
  )
}

/**
 * It has neither `data-id` nor handlers, so it can't be taken for the node that the user works on.
 */
function PureNode({ model, node, children }: { model: TopicModel; node: DrawnNode; children?: ReactNode }) {
  const { ctrlElement: topic, data } = model
  // In edit mode the plain text in one font size and colour is enough; elsewhere the rich text is
  // drawn.
  const NodeText = useService(IConfigService).isEditMode() ? StaticNodeText : CentredNodeText
  return (
    <div className="topic-node topic-node-still" style={nodeBoxStyle(node, data.getIn('skin'))}>
      {children}
      <NodeText model={model} node={node} />
      <NodeMediaList topic={topic} node={node} />
      <NodeMaskView topic={topic} node={node} />
    </div>
  )
}
