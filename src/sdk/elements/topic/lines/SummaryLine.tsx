import type { CSSProperties } from 'react'
import type { LaidOutSummary } from '../layout/LaidOutNode'
import { NodeDirection, type TopicSkin } from '../records/topicRecords'
import { topicLineColor } from '../skins/nodeColors'
import { polyline } from './paths'
import './TopicLine.css'

/** Between the brace and the box of its summary. */
const DISTANCE = 10

const turns: Record<NodeDirection, number> = { top: 0, right: 90, bottom: -180, left: -90 }

/** The brace over the summarised nodes, inside the box of their summary. */
export function SummaryLine({ node, skin }: { node: LaidOutSummary; skin: TopicSkin }) {
  const { direction = NodeDirection.left } = node
  const isUpright = direction === NodeDirection.left || direction === NodeDirection.right
  const length = isUpright ? node.layoutHeight : node.layoutWidth
  const centred: CSSProperties = isUpright
    ? { top: '50%', marginTop: -length / 2 }
    : { left: '50%', marginLeft: -length / 2 }
  return (
    <svg
      className={`topic-line summary-line summary-${direction}`}
      width={length}
      height={length}
      style={{ [direction]: -DISTANCE, ...centred, transform: `rotate(${turns[direction]}deg)` }}
    >
      <path d={bracePath(length)} stroke={topicLineColor(skin)} strokeWidth="2" />
    </svg>
  )
}

/** Along the top of a square, with the arms up and the tip down. */
function bracePath(length: number): string {
  const middle = length / 2
  const corners = [
    [0, -4],
    [4, 0],
    [middle - 4, 0],
    [middle, 4],
    [middle + 4, 0],
    [length - 4, 0],
    [length, -4],
  ]
  return polyline(...corners.map(([x, y]) => ({ x, y })))
}
