/*
 * Works out the bar and the branch that show where dragged nodes would land. The type of the map
 * chooses the function, and the kind of drop decides whether the bar goes among the children of
 * the target or next to it. The side of the root comes from the pointer, not from the target.
 * Nothing is changed in the layout, which is only read.
 */
import { maxBy, minBy } from 'lodash-es'
import type { Point } from '../../../../kernel/base/PositionInfo'
import { fishboneDistances } from '../../layout/fishboneDistances'
import type { LaidOutNode } from '../../layout/LaidOutNode'
import { MindMapLayout } from '../../layout/MindMapLayout'
import { OrganizationLayout } from '../../layout/OrganizationLayout'
import { fishboneBonePath, fishboneDeepPath, fishboneLevel3Path } from '../../lines/fishboneLines'
import { mindMapBranchPath } from '../../lines/mindMapLines'
import { organizationBranchPath } from '../../lines/organizationLines'
import {
  bottomCentre,
  bottomOf,
  leftMiddle,
  middleX,
  middleY,
  polyline,
  rightMiddle,
  rightOf,
  type NodeBox,
} from '../../lines/paths'
import { MindType, NodeDropType, type BranchType, type SkinType } from '../../records/topicRecords'
import type { DropTarget } from './findDropTarget'

/** A small bar in the place of the nodes that would come, and its branch. */
export interface DropPreview {
  bar: NodeBox
  path: string
}

interface Look {
  branchType?: BranchType
  skinType?: SkinType
}

const LENGTH = 42
const THICKNESS = 12
/** From a sibling to the middle of the bar. */
const DISTANCE = 18

const lyingBar = { contentWidth: LENGTH, contentHeight: THICKNESS }
const standingBar = { contentWidth: THICKNESS, contentHeight: LENGTH }

const previews: Record<MindType, (target: DropTarget, point: Point, look: Look) => DropPreview> = {
  [MindType.BrainMap]: previewInMindMap,
  [MindType.Organization]: previewInOrganization,
  [MindType.Fishbone]: previewInFishbone,
}

/** `point` is where the pointer is, from the centre of the root like all places. */
export function dropPreviewShapes(type: MindType, target: DropTarget, point: Point, look: Look): DropPreview {
  return (previews[type] ?? previewInMindMap)(target, point, look)
}

/**
 * A sibling drop needs a target with a parent, so the root can only be a target for children.
 */
const parentOf = ({ node, type }: DropTarget): LaidOutNode => (type === NodeDropType.child ? node : node.parent!)

function previewInOrganization(target: DropTarget, _point: Point, { branchType }: Look): DropPreview {
  const { node, type } = target
  const start = bottomCentre(parentOf(target))
  // A child's bar begins half a level below its parent. Before a sibling whose left is 12.5, the
  // middle is at -5.5 and the bar reaches from -11.5 to 0.5.
  const end =
    type === NodeDropType.child
      ? { x: start.x, y: start.y + OrganizationLayout.parentDistance / 2 }
      : { x: type === NodeDropType.beforeSibling ? node.left - DISTANCE : rightOf(node) + DISTANCE, y: node.top }
  return {
    bar: { left: end.x - THICKNESS / 2, top: end.y, ...standingBar },
    path: organizationBranchPath(start, end, branchType),
  }
}

function previewInMindMap(target: DropTarget, { x }: Point, { branchType }: Look): DropPreview {
  const { node, type } = target
  const parent = parentOf(target)
  const isRight = x > 0
  const outwards = isRight ? MindMapLayout.parentDistance : -MindMapLayout.parentDistance
  // Siblings line up on the edge that faces the root: the left one on the right side, the right
  // one on the left.
  const edge = isRight ? node.left : rightOf(node)
  // Before a sibling at left 152.5 and top -55.5 the middle is at -73.5, so the bar covers -79.5
  // to -67.5 and begins at 152.5.
  const end =
    type === NodeDropType.child
      ? { x: (isRight ? rightOf(node) : node.left) + outwards, y: middleY(node) }
      : { x: edge, y: type === NodeDropType.beforeSibling ? node.top - DISTANCE : bottomOf(node) + DISTANCE }
  const start = isRight ? rightMiddle(parent) : leftMiddle(parent)
  // On the left the bar ends at the branch and grows away from the root. The path gets the level
  // that the new node would have.
  return {
    bar: { left: isRight ? end.x : end.x - LENGTH, top: end.y - THICKNESS / 2, ...lyingBar },
    path: mindMapBranchPath(start, end, parent.level + 1, branchType, parent),
  }
}

function previewInFishbone(target: DropTarget, { y }: Point, look: Look): DropPreview {
  const parent = parentOf(target)
  const isUpper = y < 0
  // The level of the future parent decides the shape: a new bone on the spine, a twig on a bone,
  // or something deeper.
  if (parent.level === 0) return previewBone(target, isUpper, look)
  if (parent.level === 1) return previewOnBone(target, isUpper)
  // `parentOf` returns the target itself only for a child drop, so this tells the two kinds apart.
  const bar = target.node === parent ? placeOfChild(parent, isUpper) : placeOfSibling(target, isUpper)
  const pathTo = parent.level === 2 ? fishboneLevel3Path : fishboneDeepPath
  return { bar, path: pathTo(parent, bar, look.skinType) }
}

/** With a label as high as the bar is long. */
function previewBone({ node, type }: DropTarget, isUpper: boolean, { branchType, skinType }: Look): DropPreview {
  const { level1MidDistance, level1ParentDistance } = fishboneDistances
  // Right edges of the bones with all that hangs on them. A new last bone must begin beyond the
  // farthest, or beyond the root if there are none.
  const ends = node.children.map(({ left, layoutWidth }) => left + layoutWidth)
  const left =
    type === NodeDropType.child
      ? Math.max(rightOf(node), ...ends) + level1ParentDistance
      : type === NodeDropType.beforeSibling
        ? node.left - 36
        : rightOf(node) + 21
  // The label is an unseen square of 42, at the same distance from the spine above and below. The
  // bar lies in its middle, 15 below its top.
  const top = isUpper ? -level1MidDistance - LENGTH : level1MidDistance
  const label = { left, top, contentWidth: LENGTH, contentHeight: LENGTH }
  return {
    bar: { left, top: middleY(label) - THICKNESS / 2, ...lyingBar },
    path: fishboneBonePath(label, branchType, skinType),
  }
}

/** Beyond all children of the label, or next to one of them. */
function previewOnBone(target: DropTarget, isUpper: boolean): DropPreview {
  const { node, type } = target
  const label = parentOf(target)
  // Away from the spine is up for the upper half and down for the lower. Far and near edges follow
  // this, so one formula serves both halves.
  const outwards = isUpper ? -1 : 1
  const farEdge = (box: NodeBox) => (isUpper ? box.top : bottomOf(box))
  const nearEdge = (box: NodeBox) => (isUpper ? bottomOf(box) : box.top)
  const start = { x: middleX(label), y: farEdge(label) }
  const farthest = maxBy(label.children, (box) => outwards * farEdge(box))
  // Before a sibling means nearer to the spine. Below the spine, a sibling with top 100 and bottom
  // 130 gives a middle of 96 before it and 146 after it. Without children the label's own edge is
  // the start.
  const end =
    type === NodeDropType.child
      ? { x: farthest ? farthest.left + 40 : start.x + 24, y: farEdge(farthest ?? label) + 24 * outwards }
      : type === NodeDropType.beforeSibling
        ? { x: node.left - 24, y: nearEdge(node) - 4 * outwards }
        : { x: node.left, y: farEdge(node) + 16 * outwards }
  return { bar: { left: end.x, top: end.y - THICKNESS / 2, ...lyingBar }, path: polyline(start, end) }
}

/** Last children are nearest to the spine. */
function placeOfChild(parent: LaidOutNode, isUpper: boolean): NodeBox {
  // From level 3 on, children stand to the right of their parent, and the bar is level with its
  // middle.
  if (parent.level > 2) {
    const left = rightOf(parent) + fishboneDistances.level3ParentDistance
    return { left, top: middleY(parent) - THICKNESS / 2, ...lyingBar }
  }
  // The parent is in the list, so it is never empty and both lookups find a box. The bar keeps 6
  // from the box nearest to the spine.
  const column = [parent, ...parent.children]
  const top = isUpper ? bottomOf(maxBy(column, bottomOf)!) + 6 : minBy(column, 'top')!.top - 6 - THICKNESS
  return { left: parent.left + (fishboneDistances.level1ParentDistance * 2) / 3, top, ...lyingBar }
}

function placeOfSibling({ node, type }: DropTarget, isUpper: boolean): NodeBox {
  // Above the spine the order runs downwards, below it upwards. So before a sibling is above it in
  // the upper half but under it in the lower one.
  const isAbove = (type === NodeDropType.beforeSibling) === isUpper
  return { left: node.left, top: isAbove ? node.top - THICKNESS : bottomOf(node), ...lyingBar }
}
