import { recordStep } from '../../editing/history/recordStep'
import { BranchType, ExpandBehavior, MindType, type SkinType } from '../../elements/topic/records/topicRecords'
import { topicSkinPresets } from '../../elements/topic/skins/topicSkinPresets'
import type { TopicModel } from '../../elements/topic/TopicModel'
import { host } from '../host'
import { actions, color, list, when, writing, type Control, type Properties } from './formatControls'
import type { FormatPanel } from './FormatPanel'
import { skinLabel } from './skinLabel'

const mapSkinNames: Record<SkinType, string> = {
  BlueSkin: '蓝色',
  WhiteSkin: '白色',
  RedSkin: '红色',
  OrangeSkin: '橙色',
  PurpleSkin: '紫色',
  GraySkin: '灰色',
  TransparentSkin: '无边框',
  UnderlineSkin: '下划线',
}

type Map = TopicModel['ctrlElement']

const mapOf = (id: string) => (host().editor.stage.getElementModel(id) as unknown as TopicModel).ctrlElement

/** Of the first chosen node. */
function nodeColors(map: Map) {
  const { nodeStyle, nodeStyleInfo } = map.getNodeById(map.getSelectedIds()[0]) ?? {}
  return {
    nodeFill: (nodeStyle?.fill ?? nodeStyleInfo?.fill)?.color ?? '#FFFFFF',
    nodeStroke: (nodeStyle?.stroke ?? nodeStyleInfo?.stroke)?.color ?? '#FFFFFF',
  }
}

const hasNodes = ({ nodeIds }: Properties) => (nodeIds as string[] | undefined)?.length !== 0

/** The look of a mind map is changed through its controller. */
const ofMap = (control: Control, write: (map: Map, value: never) => void) =>
  writing((ids, properties) => {
    const [value] = Object.values(properties)
    for (const id of ids) write(mapOf(id), value as never)
  }, control)

const expandAll = (isExpanded: boolean) => (ids: string[]) =>
  recordStep(() => ids.forEach((id) => mapOf(id).expandAll(isExpanded)))

const layouts = (hasSummaries: boolean) => [
  { value: MindType.BrainMap, label: '思维导图' },
  // It has no room for them.
  { value: MindType.Fishbone, label: '鱼骨图', disabled: hasSummaries },
  { value: MindType.Organization, label: '组织结构图' },
]

export const topicPanel: FormatPanel = {
  key: 'TopicPropertyPanel',
  name: '导图',
  isFor: ({ type }) => type === 'Topic',
  read(ids) {
    const maps = ids.map(mapOf)
    return { ...nodeColors(maps[0]), hasSummaries: !maps.every((map) => map.isCanTransformToFishBone()) }
  },
  controls: {
    布局: ofMap(
      (formats) => list('type', layouts(formats.values.hasSummaries === true))(formats),
      (map, type: MindType) => map.changeMindType(type),
    ),
    样式: ofMap(
      list(
        'skinType',
        topicSkinPresets.map(({ skin: { skinType, treeFill, firstLevelNodeFill } }) => ({
          value: skinType,
          label: skinLabel(mapSkinNames[skinType], treeFill, firstLevelNodeFill),
        })),
      ),
      (map, skinType: SkinType) => map.setSkin(topicSkinPresets.find(({ skin }) => skin.skinType === skinType)!.skin),
    ),
    线条: ofMap(
      list('branchType', [
        { value: BranchType.Ellipse, label: '弧线' },
        { value: BranchType.Brace, label: '括号' },
        { value: BranchType.PolyLineWithRadius, label: '圆角折线' },
        { value: BranchType.StraightLine, label: '直线' },
        { value: BranchType.BiasWithRadius, label: '圆角斜线' },
        { value: BranchType.None, label: '无' },
      ]),
      (map, branchType: BranchType) => map.setBranch(branchType),
    ),
    展开方式: ofMap(
      list('expandBehavior', [
        { value: ExpandBehavior.ByLevel, label: '逐层展开' },
        { value: ExpandBehavior.ByNode, label: '逐个展开' },
      ]),
      (map) => map.toggleExpandBehavior(),
    ),
    全部节点: actions([
      { name: '展开', run: expandAll(true) },
      { name: '收起', run: expandAll(false) },
    ]),
    节点填充: when(
      hasNodes,
      ofMap(color('nodeFill'), (map, fill: string) => map.setNodeSkin(fill, nodeColors(map).nodeStroke)),
    ),
    节点边框: when(
      hasNodes,
      ofMap(color('nodeStroke'), (map, stroke: string) => map.setNodeSkin(nodeColors(map).nodeFill, stroke)),
    ),
  },
}
