import type { CSSProperties } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { hasPlace } from '../lines/paths'
import { SummaryLine } from '../lines/SummaryLine'
import { TopicLine } from '../lines/TopicLine'
import { nodeBoxStyle } from '../skins/nodeColors'
import type { TopicModel } from '../TopicModel'
import { ReadOnlyNodeText, StaticNodeText } from './NodeText'
import './Topic.css'
import type { DrawnNode } from './TopicNodeView'

/** The picture of a map, for thumbnails, previews and shadows. */
export function TopicPureRenderer({ model }: { model: TopicModel }) {
  const { skin } = model.data.stateData
  const { nodeList, summarizeNodes, lines } = model.ctrlElement.getLayout()
  const NodeText = useService(IConfigService).isEditMode() ? StaticNodeText : ReadOnlyNodeText
  const styleOf = (node: DrawnNode): CSSProperties => ({ ...nodeBoxStyle(node, skin), overflow: 'hidden' })
  return (
    <div className="topic-out-container">
      {lines.map((line) => (
        <TopicLine key={line.path} line={line} skin={skin} />
      ))}
      {nodeList.map((node) => (
        <div key={node.nodeId} className="topic-node" style={styleOf(node)}>
          <NodeText model={model} node={node} />
        </div>
      ))}
      {summarizeNodes.filter(hasPlace).map((summary) => (
        <div key={summary.nodeId} className="topic-node" style={nodeBoxStyle({ ...summary, level: 1 }, skin)}>
          <SummaryLine node={summary} skin={skin} />
          <NodeText model={model} node={summary} />
        </div>
      ))}
    </div>
  )
}
