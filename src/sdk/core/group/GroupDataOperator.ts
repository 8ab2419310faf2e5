import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import type { DataOperator } from '../../kernel/ids/ComponentDescriptor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { isElementType } from '../registry/isElementType'
import { uuid } from '../../kernel/utils/uuid'

function operatorOf({ _type }: SaveRecord): DataOperator | undefined {
  return _type ? orvuDepsContainer.get(IComponentService).getComponentSync(_type)?.dataOperator : undefined
}

/** On slides that were never shown the members have no models yet, only the data to make them from. */
function findMember(id: string) {
  const models = orvuDepsContainer.get(IModelService)
  const isKnown = models.isModelExist(id) || orvuDepsContainer.get(IInitDataService).get(id)
  return isKnown ? models.getModelSync(id) : undefined
}

/** Groups are copied with the records of their members in place of the ids. Inner groups do the same for theirs. */
export const GroupDataOperator: DataOperator = {
  IntegrateCopyData(copyData) {
    const members = ((copyData.elements ?? []) as string[]).flatMap((id) => {
      const member = findMember(id)?.data.getCloneData()
      if (!member) return []
      operatorOf(member)?.IntegrateCopyData?.(member)
      return member
    })
    if (members.length > 0) copyData.elements = members
  },

  /** The members wait in the pool for the group's model, which knows the slide that they come to. */
  async transformCopyData(data) {
    const initData = orvuDepsContainer.get(IInitDataService)
    const ids: string[] = []
    for (const member of (data.elements ?? []) as SaveRecord[]) {
      const record = (await operatorOf(member)?.transformCopyData?.(member)) ?? member
      if (!record._type || !isElementType(orvuDepsContainer.get(IComponentService), record._type)) continue
      const id = uuid()
      const animations = (record.animations as SaveRecord[] | undefined)?.map((each) => ({ ...each, id: uuid() }))
      initData.set(id, { ...record, id: uuid(), ...(animations && { animations }) })
      ids.push(id)
    }
    if (ids.length > 0) data.elements = ids
    return data
  },
}
