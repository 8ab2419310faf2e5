/*
 * Draws a list of branch lines as paths of a single SVG. The stroke colour is set once on the SVG
 * and inherited, while the width is set on each path: 3 for a bare skin, otherwise the line's own.
 */
import type { TopicSkin } from '../records/topicRecords'
import { isBareSkin, topicLineColor } from '../skins/nodeColors'
import type { BranchLine } from './BranchLine'
import './TopicLine.css'

/** Behind the nodes. */
export function TopicLines({ lines, skin }: { lines: readonly BranchLine[]; skin: TopicSkin }) {
  return (
    <svg className="topic-line" width="200" height="210" stroke={topicLineColor(skin)}>
      {lines.map(({ path, strokeWidth }, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- lines have no names, and keep nothing
        <path key={index} d={path} strokeWidth={isBareSkin(skin) ? 3 : strokeWidth} />
      ))}
    </svg>
  )
}
