/*
 * Draws one branch line as an SVG of its own, coloured by the skin. A bare skin fixes the stroke
 * at 3, whatever width the line carries.
 */
import type { TopicSkin } from '../records/topicRecords'
import { isBareSkin, topicLineColor } from '../skins/nodeColors'
import type { BranchLine } from './BranchLine'
import './TopicLine.css'

export function TopicLine({ line, skin }: { line: BranchLine; skin: TopicSkin }) {
  return (
    <svg className="topic-line" width="200" height="210">
      <path d={line.path} stroke={topicLineColor(skin)} strokeWidth={isBareSkin(skin) ? 3 : line.strokeWidth} />
    </svg>
  )
}
