import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { DataOperator } from '../../../kernel/ids/ComponentDescriptor'
import type { RelationNode, SummaryNode, TopicNode } from '../records/topicRecords'

const mediaBelow = (node: TopicNode): SaveRecord[] => [...node.contents, ...node.children.flatMap(mediaBelow)]

export const topicDataOperator: DataOperator = {
  /** The media of a copied map become elements of their own. Its nodes keep their ids: relation lines name them. */
  async transformCopyData(map) {
    const media: SaveRecord[] = [
      ...map.contents,
      ...map.children.flatMap(mediaBelow),
      ...map.summarizeNodes.flatMap(({ contents }: SummaryNode) => contents),
      ...map.relationNodes.flatMap(({ nodeSaveInfo }: RelationNode) => nodeSaveInfo.contents),
    ]
    for (const medium of media) Object.assign(medium, await serviceAccessor.elementService.getElementPastedData(medium))
    return map
  },
}
