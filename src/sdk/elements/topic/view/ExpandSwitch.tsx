import type { MouseEvent } from 'react'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { bottomOf } from '../lines/paths'
import { rootLevel } from '../nodeBox'
import { MindType, NodeDirection, SkinType, type TopicSkin } from '../records/topicRecords'
import type { TopicController } from '../TopicController'
import { besideEdge } from './besideEdge'

/** Leaves room for the create button at the edge. */
const DISTANCE = 21

interface Branches {
  direction: NodeDirection
  /** Hidden ones too. */
  nodes: readonly LaidOutNode[]
}

/** The root of a mind map has branches on two sides, every other node on one. */
function branchesOf({ level, direction, realChildren }: LaidOutNode, type: MindType): Branches[] {
  const { left, right } = NodeDirection
  const isLeft = ({ location }: LaidOutNode) => location !== undefined && location.x < 0
  const branches =
    type === MindType.BrainMap && level === rootLevel
      ? [
          { direction: right, nodes: realChildren.filter((node) => !isLeft(node)) },
          { direction: left, nodes: realChildren.filter(isLeft) },
        ]
      : [{ direction: direction ?? right, nodes: realChildren }]
  return branches.filter(({ nodes }) => nodes.length > 0)
}

interface ExpandSwitchesProps {
  topic: TopicController
  node: LaidOutNode
  skin: TopicSkin
}

/** Show and hide what grows from the node. */
export function ExpandSwitches({ topic, node, skin }: ExpandSwitchesProps) {
  const type = topic.getMindType()
  const isRootOfFishbone = type === MindType.Fishbone && node.level === rootLevel
  const isUnderlined = skin.skinType === SkinType.UnderlineSkin && !isRootOfFishbone
  return branchesOf(node, type).map(({ direction, nodes }) => {
    const isExpanded = nodes.every(({ expanded }) => expanded)
    // The branches of underlined nodes go on from their line.
    const isOnLine = isUnderlined && direction !== NodeDirection.bottom
    const { x, y } = besideEdge(node, direction, isOnLine ? 8 : DISTANCE)
    return (
      <button
        key={direction}
        type="button"
        className={`mind-switch-expand topic-expand-${direction}`}
        aria-label={isExpanded ? '收起' : '展开'}
        aria-expanded={isExpanded}
        style={{ left: x, top: isOnLine ? bottomOf(node) : y }}
        onMouseDownCapture={keepFromStage}
        onClick={() => topic.toggleExpand(node.nodeId, !isExpanded, direction)}
      />
    )
  })
}

/** The slide would take the press for one beside the map, and the button the keyboard from the selected node. */
function keepFromStage(event: MouseEvent) {
  event.stopPropagation()
  event.preventDefault()
}
