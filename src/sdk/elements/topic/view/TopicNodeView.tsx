/*
 * Draws the box of one node with its text, media, link and mask, and hands its element over to be
 * measured. The view of the whole map renders again on many changes, so the box is memoized with a
 * comparison of its own, which looks at the drawn fields of the node and at the identity of the
 * other props.
 */
import { memo, useLayoutEffect, useRef, type ReactNode } from 'react'
import { NodeMediaList } from '../editing/media/NodeMediaList'
import { NodeMaskView } from '../editing/NodeMaskView'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { rootLevel } from '../nodeBox'
import type { TopicSkin } from '../records/topicRecords'
import { nodeBoxStyle } from '../skins/nodeColors'
import type { TopicModel } from '../TopicModel'
import type { NodeDrag } from './drag/NodeDrag'
import { nodeHandlers } from './nodeHandlers'
import { NodeLinkBadge } from './NodeLinkBadge'
import type { NodeTextView } from './NodeText'
import type { MeasureNode } from './useNodeSizes'

/** What the box of a node shows, wherever it comes from. Each run of the layout makes new nodes of it. */
const drawnFields = [
  ...(['nodeId', 'title', 'contents', 'nodeLink', 'erasable', 'nodeStyle', 'nodeStyleInfo'] as const),
  ...(['left', 'top', 'contentWidth', 'contentHeight', 'level'] as const),
]
/**
 * The box can read no other field than the compared ones. A field that is to be shown must join
 * the list, or a change of it would not be drawn.
 */
export type DrawnNode = Pick<LaidOutNode, (typeof drawnFields)[number]>

interface TopicNodeViewProps {
  model: TopicModel
  node: DrawnNode
  skin: TopicSkin
  NodeText: NodeTextView
  drag: NodeDrag
  measure: MeasureNode
  isSelected: boolean
  isDragged: boolean
  children?: ReactNode
}

/**
 * A node of the tree, a summary or the label of a relation line. Drawn again only when it looks different: typing into
 * one node leaves the others alone.
 */
export const TopicNodeView = memo(function TopicNodeView(props: TopicNodeViewProps) {
  const { model, node, skin, NodeText, drag, measure, isSelected, isDragged, children } = props
  const { ctrlElement: topic } = model
  const { nodeId, level, nodeLink } = node
  const box = useRef<HTMLDivElement>(null)
  // Whatever `measure` returns is the cleanup of this effect, so it runs when the node goes or its
  // id changes.
  useLayoutEffect(() => measure(nodeId, box.current!), [measure, nodeId])

  const classes = ['topic-node']
  if (isSelected) classes.push('topic-node-select')
  if (isDragged) classes.push('topic-node-dragged')
  if (level === rootLevel) classes.push('topic-root')
  // Width and height come after the spread and replace those of the layout: the box must fit its
  // content, or measuring it would only give back the old size.
  return (
    <div
      ref={box}
      className={classes.join(' ')}
      data-id={nodeId}
      style={{ ...nodeBoxStyle(node, skin), width: 'max-content', height: 'auto' }}
      {...nodeHandlers(topic, drag, nodeId)}
    >
      {children}
      <NodeText model={model} node={node} />
      <NodeMediaList topic={topic} node={node} />
      <NodeLinkBadge topic={topic} nodeLink={nodeLink} />
      <NodeMaskView topic={topic} node={node} />
    </div>
  )
}, isDrawnAlike)

function isDrawnAlike(
  { node: before, ...others }: TopicNodeViewProps,
  { node: after, ...newOthers }: TopicNodeViewProps,
) {
  // These are compared by identity, so `drag`, `measure` and `skin` have to stay the same objects
  // between renders.
  const names = Object.keys(newOthers) as (keyof typeof others)[]
  return (
    drawnFields.every((field) => before[field] === after[field]) &&
    names.every((name) => others[name] === newOthers[name])
  )
}
