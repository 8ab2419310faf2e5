/*
 * Draws a cover over a mind map node while its erasable flag is set; a click lifts it from that
 * one node, in play mode only.
 */
import type { NodeContent } from '../records/topicRecords'
import type { TopicController } from '../TopicController'
import './NodeMaskView.css'
import { useStillClick } from './useStillClick'

interface NodeMaskViewProps {
  topic: TopicController
  node: Pick<NodeContent, 'nodeId' | 'erasable'>
}

/** Covers a masked node until it is clicked while playing. */
export function NodeMaskView({ topic, node: { nodeId, erasable } }: NodeMaskViewProps) {
  // Called even when nothing is drawn, since hooks must run in the same order on each render.
  const uncover = useStillClick(() => {
    if (topic.isPlay()) topic.toggleMask(false, [nodeId])
  })
  return erasable ? <div className="topic-mask" {...uncover} /> : null
}
