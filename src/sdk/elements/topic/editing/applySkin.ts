/*
 * Recolours a whole map in place from one preset: the root takes the tree colours, first-level
 * nodes and summaries the first-level ones, and deeper nodes the high-level ones.
 */
import { buildNodeStyle } from '../create/topicCreator'
import type { NodeContent, NodeStyle } from '../records/topicRecords'
import { topicSkinOf, type PresetSkin } from '../skins/topicSkinPresets'
import type { TopicTree } from './TopicTree'

/** Paints the map and all its boxes but the labels of relation lines. */
export function applySkin({ map, nodes }: TopicTree, skin: PresetSkin) {
  map.skin = topicSkinOf(skin)
  map.skinInfo = topicSkinOf(skin, 'SkinInfo')
  Object.assign(map, nodeStyles(skin.treeFill, skin.treeStroke))
  // These nodes include the first-level ones, so this loop must run before the next, which paints
  // those over.
  for (const node of nodes) Object.assign(node, nodeStyles(skin.highLevelNodeFill, skin.highLevelNodeStroke))
  for (const node of [...map.orderChildren, ...map.summarizeNodes])
    Object.assign(node, nodeStyles(skin.firstLevelNodeFill, skin.firstLevelNodeStroke))
}

export function nodeStyles(fill: string, stroke: string): Pick<NodeContent, 'nodeStyle' | 'nodeStyleInfo'> {
  const nodeStyle: NodeStyle = buildNodeStyle(fill, stroke)
  return { nodeStyle, nodeStyleInfo: { ...nodeStyle, _type: 'NodeStyleInfo' } }
}
