import { orvuDepsContainer } from '../../kernel/di/container'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IModelService } from '../../kernel/ids/IModelService'
import { IStageService } from '../../kernel/ids/IStageService'
import { uuid } from '../../kernel/utils/uuid'
import type { SaveRecord } from '../../model/SaveRecord'
import type { DataOperator } from '../registry/ComponentDescriptor'

function operatorOf({ _type }: SaveRecord): DataOperator | undefined {
  return _type ? orvuDepsContainer.get(IComponentService).getComponentSync(_type)?.dataOperator : undefined
}

/** Groups are copied with the records of their members in place of the ids. Inner groups do the same for theirs. */
export const GroupDataOperator: DataOperator = {
  IntegrateCopyData(copyData) {
    const models = orvuDepsContainer.get(IModelService)
    const members = ((copyData.elements ?? []) as string[])
      .filter((id) => models.isModelExist(id))
      .map((id) => {
        const member = models.getModelSync(id)!.data.getCopyData()
        operatorOf(member)?.IntegrateCopyData?.(member)
        return member
      })
    if (members.length > 0) copyData.elements = members
  },

  async transformCopyData(data) {
    const models = orvuDepsContainer.get(IModelService)
    const slideId = orvuDepsContainer.get(IStageService).getCurrSlideId()
    const ids: string[] = []
    for (const member of (data.elements ?? []) as SaveRecord[]) {
      const record = (await operatorOf(member)?.transformCopyData?.(member)) ?? member
      const id = uuid()
      if (models.createModelByData(id, { ...record, id: uuid(), slideId })) ids.push(id)
    }
    if (ids.length > 0) data.elements = ids
    return data
  },
}
