/*
 * Offers a tab on each edge of a node where the kind of map lets a new node grow, and adds that
 * node as soon as the tab is pressed. The kind of map and whether the node is the root choose the
 * edges, `besideEdge` gives the place, and the controller does the inserting.
 */
import type { MouseEvent } from 'react'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { rootLevel } from '../nodeBox'
import { MindType, NodeDirection } from '../records/topicRecords'
import type { TopicController } from '../TopicController'
import { besideEdge } from './besideEdge'

const { top, bottom, left, right } = NodeDirection
const allAround = [bottom, top, left, right]

const directions: Record<MindType, { ofRoot: NodeDirection[]; ofOthers: NodeDirection[] }> = {
  [MindType.BrainMap]: { ofRoot: [left, right], ofOthers: allAround },
  [MindType.Organization]: { ofRoot: [bottom], ofOthers: allAround },
  [MindType.Fishbone]: { ofRoot: [right], ofOthers: [right] },
}

/**
 * Degrees clockwise. The tab is drawn with its broad side down, as it stands on a top edge, so
 * that one needs no turn.
 */
const turns: Record<NodeDirection, number> = { top: 0, right: 90, bottom: 180, left: -90 }

/** The tabs stand on the edge. */
const DISTANCE = 5

/** Tabs around the selected node that add another one there. */
export function NodeCreateButtons({ topic, node }: { topic: TopicController; node: LaidOutNode }) {
  // A type that the table lacks is treated as a mind map.
  const { ofRoot, ofOthers } = directions[topic.getMindType()] ?? directions[MindType.BrainMap]
  return (node.level === rootLevel ? ofRoot : ofOthers).map((direction) => {
    const { x, y } = besideEdge(node, direction, DISTANCE)
    const create = (event: MouseEvent) => {
      // The press would select the node again in place of the new one.
      event.stopPropagation()
      // Keeps the browser from moving the keyboard focus because of the press.
      event.preventDefault()
      topic.insertNode(node.nodeId, direction)
    }
    return (
      <svg
        key={direction}
        className={`topic-create topic-create-${direction}`}
        width="26"
        height="12"
        style={{ left: x, top: y, transform: `translate(-50%, -50%) rotate(${turns[direction]}deg)` }}
        onMouseDownCapture={create}
      >
        <polygon points="1,11 1,5 8,1 18,1 25,5 25,11" />
        <path d="M10 6H16M13 3V9" />
      </svg>
    )
  })
}
