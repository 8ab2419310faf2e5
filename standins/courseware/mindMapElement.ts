/*
 * Turns a root text and two lists of outlines into the nested record of a mind map. The root and
 * its branches get colours and a stored box size from a look in the same way, and the branches are
 * built by recursion over the nested tuples. The skin takes its colours from the same looks, so a
 * changed look reaches both nodes and skin.
 */
import type { PartRecord } from './makePackage'
import { brush, position, richText } from './slideElements'

/** A text with what grows from it. */
export type Outline = [text: string, ...below: Outline[]]

interface Look {
  fontSize: number
  /** What the box is larger than the text. */
  room: [width: number, height: number]
  fill: string
  stroke: string
}

/**
 * With this look the box of `分数` is stored as 2 * 32 + 57 = 121 wide and 32 + 32 = 64 high.
 */
const rootLook: Look = { fontSize: 32, room: [57, 32], fill: '#FFB1CEFF', stroke: '#FF698ED9' }
const branchLook: Look = { fontSize: 27, room: [33, 17], fill: '#FFE3EDFF', stroke: '#FF95AAD8' }
const leafLook: Look = { fontSize: 24, room: [33, 16], fill: '#FFFFFFFF', stroke: '#FF999999' }

/** The page measures the box when it shows the map; thumbnails take the stored size. */
const written = (text: string, { fontSize, room, fill, stroke }: Look): PartRecord => ({
  Title: { ...richText(text, { fontSize }), SizeToContent: 'WidthAndHeight' },
  ContentWidth: text.length * fontSize + room[0],
  ContentHeight: fontSize + room[1],
  NodeStyle: { Fill: brush(fill), Stroke: brush(stroke) },
})

/**
 * Siblings lie 50 apart from y 0, and numbering restarts in each list: `map-right-1-2` is the
 * second child of the first branch on the right. Deeper levels all take the leaf look and keep the
 * same x.
 */
const nodes = (outlines: Outline[], look: Look, id: string, x: number): PartRecord[] =>
  outlines.map(([text, ...below], index) => ({
    Node: {
      NodeId: `${id}-${index + 1}`,
      ...written(text, look),
      Children: nodes(below, leafLook, `${id}-${index + 1}`, x),
      Expanded: 'True',
      Location: `${x},${index * 50}`,
    },
  }))

const skin = {
  SkinType: 'BlueSkin',
  TreeFill: brush(rootLook.fill),
  TreeStroke: brush(rootLook.stroke),
  FirstLevelNodeFill: brush(branchLook.fill),
  FirstLevelNodeStroke: brush(branchLook.stroke),
  FirstLevelBranchFill: brush(branchLook.stroke),
  HighLevelNodeFill: brush(leafLook.fill),
  HighLevelNodeStroke: brush(leafLook.stroke),
  HighLevelBranchFill: brush(branchLook.stroke),
}

interface MindMap {
  id: string
  /** The centre of the map's root. */
  x: number
  y: number
  text: string
  left: Outline[]
  right: Outline[]
}

/**
 * Both sides end up in one Children list, right before left; only the ids and x, 100 or -200, tell
 * them apart.
 */
export function mindMapElement({ id, x, y, text, left, right }: MindMap): PartRecord {
  return {
    Topic: {
      ...position({ id, x, y, width: 0, height: 0 }),
      RelationalId: id,
      Type: 'MindMap',
      BranchType: 'Ellipse',
      ExpandBehavior: 'ByNode',
      ...written(text, rootLook),
      Skin: skin,
      SkinInfo: skin,
      Children: [...nodes(right, branchLook, `${id}-right`, 100), ...nodes(left, branchLook, `${id}-left`, -200)],
    },
  }
}
