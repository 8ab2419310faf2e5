import { topicCreator } from '../../elements/topic/create/topicCreator'
import { BranchType, MindType, type SkinType } from '../../elements/topic/records/topicRecords'
import { topicSkinPresets } from '../../elements/topic/skins/topicSkinPresets'
import type { TopicModel } from '../../elements/topic/TopicModel'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { insertElement } from './insertElement'
import type { Tools } from './Tools'

const insert = (type: MindType) => () => void insertElement(topicCreator(type))

function withSelectedMap(act: (topic: TopicModel['ctrlElement']) => void) {
  const map = serviceAccessor.selectionService
    .getSelectedElements()
    .find(({ ctrlElement }) => ctrlElement.getElementType() === 'Topic')
  if (map) act((map as unknown as TopicModel).ctrlElement)
}

const skinNames: Record<SkinType, string> = {
  BlueSkin: '蓝色',
  WhiteSkin: '白色',
  RedSkin: '红色',
  OrangeSkin: '橙色',
  PurpleSkin: '紫色',
  GraySkin: '灰色',
  TransparentSkin: '无边框',
  UnderlineSkin: '下划线',
}

const branchNames: Record<BranchType, string> = {
  Ellipse: '弧线',
  Brace: '括号',
  PolyLineWithRadius: '圆角折线',
  StraightLine: '直线',
  BiasWithRadius: '圆角斜线',
  None: '无',
}

export const topicTools: Tools = {
  思维导图: insert(MindType.BrainMap),
  鱼骨图: insert(MindType.Fishbone),
  组织结构图: insert(MindType.Organization),
  逐个展开: () => withSelectedMap((topic) => topic.toggleExpandBehavior()),
  皮肤: Object.fromEntries(
    topicSkinPresets.map(({ skin }) => [
      skinNames[skin.skinType],
      () => withSelectedMap((topic) => topic.setSkin(skin)),
    ]),
  ),
  线条: Object.fromEntries(
    Object.values(BranchType).map((type) => [
      branchNames[type],
      () => withSelectedMap((topic) => topic.setBranch(type)),
    ]),
  ),
}
