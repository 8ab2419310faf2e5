import { useEffect } from 'react'
import { recordStep } from '../editing/history/recordStep'
import { topicCreator } from '../elements/topic/create/topicCreator'
import { BranchType, MindType } from '../elements/topic/records/topicRecords'
import { topicSkinPresets } from '../elements/topic/skins/topicSkinPresets'
import type { TopicModel } from '../elements/topic/TopicModel'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { ChooseNodeMediaCommand } from './chooseNodeMedia'

const insert = (type: MindType) => () =>
  recordStep(() => void serviceAccessor.slideService.addElements([topicCreator(type)]))

function withSelectedMap(act: (topic: TopicModel['ctrlElement']) => void) {
  const map = serviceAccessor.selectionService
    .getSelectedElements()
    .find(({ ctrlElement }) => ctrlElement.getElementType() === 'Topic')
  if (map) act((map as unknown as TopicModel).ctrlElement)
}

const entries: Record<string, () => void> = {
  插入思维导图: insert(MindType.BrainMap),
  插入鱼骨图: insert(MindType.Fishbone),
  插入组织结构图: insert(MindType.Organization),
  逐个展开: () => withSelectedMap((topic) => topic.toggleExpandBehavior()),
  ...Object.fromEntries(
    topicSkinPresets.map(({ skin }) => [
      `皮肤 ${skin.skinType}`,
      () => withSelectedMap((topic) => topic.setSkin(skin)),
    ]),
  ),
  ...Object.fromEntries(
    Object.values(BranchType).map((type) => [`线条 ${type}`, () => withSelectedMap((topic) => topic.setBranch(type))]),
  ),
}

/** What a host's buttons do with mind maps. */
export function TopicMenu() {
  useEffect(() => {
    const registration = { commandName: 'insertMediaForMindMap', command: ChooseNodeMediaCommand }
    serviceAccessor.commandService.registerCommand(registration)
  }, [])
  return (
    <select aria-label="思维导图" value="" onChange={({ target }) => entries[target.value]()}>
      <option value="">思维导图</option>
      {Object.keys(entries).map((name) => (
        <option key={name}>{name}</option>
      ))}
    </select>
  )
}
