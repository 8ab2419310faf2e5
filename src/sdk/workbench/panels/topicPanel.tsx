import { BranchType, ExpandBehavior, MindType, type SkinType } from '../../elements/topic/records/topicRecords'
import { topicSkinPresets } from '../../elements/topic/skins/topicSkinPresets'
import type { TopicModel } from '../../elements/topic/TopicModel'
import { host } from '../host'
import { list, writing, type Control } from './formatControls'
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

/** The look of a mind map is changed through its controller. */
const ofMap = (control: Control, write: (map: TopicModel['ctrlElement'], value: never) => void) =>
  writing((ids, properties) => {
    const [value] = Object.values(properties)
    for (const id of ids)
      write((host().editor.stage.getElementModel(id) as unknown as TopicModel).ctrlElement, value as never)
  }, control)

export const topicPanel: FormatPanel = {
  key: 'TopicPropertyPanel',
  name: '导图',
  isFor: ({ type }) => type === 'Topic',
  controls: {
    布局: ofMap(
      list('type', [
        { value: MindType.BrainMap, label: '思维导图' },
        { value: MindType.Fishbone, label: '鱼骨图' },
        { value: MindType.Organization, label: '组织结构图' },
      ]),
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
  },
}
