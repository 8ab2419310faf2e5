/*
 * Builds SVG path data for the stretches of a fishbone: from the spine to a label, from a label's
 * child to its children, and between deeper nodes. The spine lies at y 0, so the sign of a box's
 * top tells which side of it the box is on. The underline skin is handled before the branch type
 * and ends each path along the bottom edge of the box it reaches.
 */
import { fishboneDistances } from '../layout/fishboneDistances'
import { BranchType, SkinType } from '../records/topicRecords'
import { at, bottomOf, leftMiddle, middleY, polyline, rightMiddle, rightOf, type NodeBox } from './paths'

/** How far a bone meets its label inside the edge next to the spine. */
const ATTACHMENT = 21

/** From the spine to the label of the bone. */
export function fishboneBonePath(
  label: NodeBox,
  branchType: BranchType | undefined,
  skinType: SkinType | undefined,
): string {
  const isBelow = label.top > 0
  // A label with its top at -96 and a height of 40 ends at -56, so its bone meets it at -77.
  const anchor = { x: label.left, y: isBelow ? label.top + ATTACHMENT : bottomOf(label) - ATTACHMENT }
  // The foot shifts left in proportion to the anchor's distance from the spine, so straight bones
  // of different lengths have the same slope.
  const foot = { x: label.left - Math.abs(anchor.y) * fishboneDistances.angel, y: 0 }
  if (skinType === SkinType.UnderlineSkin) {
    const y = bottomOf(label)
    return polyline(foot, { x: label.left, y }, { x: rightOf(label), y })
  }
  switch (branchType) {
    case BranchType.StraightLine:
    case BranchType.None:
    case BranchType.Brace:
      return polyline(anchor, foot)
    case BranchType.Ellipse:
      return `M ${at(foot)} Q ${at({ x: foot.x + 25, y: anchor.y + (isBelow ? -25 : 25) })} ${at(anchor)}`
    case BranchType.PolyLineWithRadius:
      // The foot isn't used here: the bone rises upright 40 before the label, at x 115 for a label
      // that begins at 155.
      return polyline({ x: label.left - 40, y: 0 }, { x: label.left - 40, y: anchor.y }, anchor)
    case BranchType.BiasWithRadius:
      return polyline(foot, { x: label.left - 20, y: anchor.y }, anchor)
    default:
      return ''
  }
}

/** From a label's child down to one of its own children. */
export function fishboneLevel3Path(node: NodeBox, child: NodeBox, skinType: SkinType | undefined): string {
  const x = node.left + fishboneDistances.level1ParentDistance / 3
  // The line leaves the edge that faces the spine: the top of a node below it, the bottom of one
  // above.
  const start = { x, y: node.top > 0 ? node.top : bottomOf(node) }
  if (skinType === SkinType.UnderlineSkin) {
    const y = bottomOf(child)
    return polyline(start, { x, y }, { x: rightOf(child), y })
  }
  return polyline(start, { x, y: middleY(child) }, leftMiddle(child))
}

/** Between nodes farther out. */
export function fishboneDeepPath(node: NodeBox, child: NodeBox, skinType: SkinType | undefined): string {
  if (skinType === SkinType.UnderlineSkin) {
    const y = bottomOf(child)
    return polyline({ x: rightOf(node), y: bottomOf(node) }, { x: child.left, y }, { x: rightOf(child), y })
  }
  // The turn depends on the node alone, so the lines to all its children share one upright.
  const x = rightOf(node) + 14
  return polyline(rightMiddle(node), { x, y: middleY(node) }, { x, y: middleY(child) }, leftMiddle(child))
}
