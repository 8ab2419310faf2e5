/*
 * Turns a map's skin and a node's own styles into CSS for boxes and a colour for lines. The skin's
 * type decides first: bare skins get transparent boxes and a fixed line colour, others the node's
 * own colours and the root's stroke.
 */
import type { CSSProperties } from 'react'
import { brushColor } from '../../brushColor'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { rootLevel } from '../nodeBox'
import { SkinType, type NodeContent, type TopicSkin } from '../records/topicRecords'

/** Of the skins whose nodes have no boxes. */
const bareSkins = [SkinType.TransparentSkin, SkinType.UnderlineSkin]

export function isBareSkin({ skinType }: TopicSkin): boolean {
  return bareSkins.includes(skinType)
}

function boxColors(fill?: string, stroke?: string) {
  return { backgroundColor: fill, border: `1px solid ${stroke}` }
}

/**
 * Levels other than the root's and 1 share the high-level colours.
 */
function levelNodeColors(skin: TopicSkin, level: number) {
  const [fill, stroke] =
    level === rootLevel
      ? [skin.treeFill, skin.treeStroke]
      : level === 1
        ? [skin.firstLevelNodeFill, skin.firstLevelNodeStroke]
        : [skin.highLevelNodeFill, skin.highLevelNodeStroke]
  return { ...boxColors(brushColor(fill), brushColor(stroke)), stroke: brushColor(stroke) }
}

function nodeOwnColors({ nodeStyle, nodeStyleInfo }: Pick<NodeContent, 'nodeStyle' | 'nodeStyleInfo'>) {
  // A style counts only with both colours. One with just a fill is passed over whole, so fill and
  // stroke never come from different styles.
  for (const style of [nodeStyle, nodeStyleInfo]) {
    const fill = brushColor(style?.fill)
    const stroke = brushColor(style?.stroke)
    if (fill && stroke) return boxColors(fill, stroke)
  }
  return boxColors('#fff', 'gray')
}

type StyledNode = Pick<
  LaidOutNode,
  'left' | 'top' | 'contentWidth' | 'contentHeight' | 'level' | 'nodeStyle' | 'nodeStyleInfo'
>

/** A box left of the root is held at its right edge, so that it grows outwards while it is written on. */
export function nodeBoxStyle(node: StyledNode, skin: TopicSkin): CSSProperties {
  const { left, top, contentWidth: width, contentHeight: height } = node
  // With `left` -150 and a width of 100 the right edge is at -50, which gives `right: 50`. A box
  // that reaches 0 or beyond keeps `left`.
  const right = left + width
  return {
    position: 'absolute',
    width,
    height,
    top,
    ...(right < 0 ? { right: -right } : { left }),
    stroke: levelNodeColors(skin, node.level).stroke,
    ...(isBareSkin(skin) ? { backgroundColor: 'rgba(0,0,0,0)', border: 'none' } : nodeOwnColors(node)),
  }
}

/** Of branches, summaries and relation lines. */
export function topicLineColor(skin: TopicSkin): string | undefined {
  // The bare presets have a fully transparent root stroke, which would make the lines invisible.
  return isBareSkin(skin) ? 'rgb(119, 121, 140)' : levelNodeColors(skin, rootLevel).stroke
}
