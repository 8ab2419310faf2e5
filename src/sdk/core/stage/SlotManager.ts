import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IModelService } from '../../kernel/ids/IModelService'
import type { ModelSlot, ModelSlotHandle } from '../../kernel/ids/slots'
import type { BaseModel } from '../../model/BaseModel'
import type { ModelData } from '../../model/ModelData'

export interface NewModelSlot {
  slotId: string
  initData: SaveRecord
  component: ComponentDescriptor
}

/** Slots that are drawn from models of their own, kept by id in the field `slots` of the stage or a slide. */
export class SlotManager {
  constructor(private data: ModelData) {}

  addUtilSlot({ component, initData, slotId }: NewModelSlot): ModelSlotHandle {
    orvuDepsContainer.get(IComponentService).setComponent(component.type, component)
    this.models.getModelSync(slotId, component.type, initData)
    this.store([...this.slotIds, slotId])
    return {
      slotId,
      update: (data) => this.findModel(slotId)?.data.merge(data, { UNSAFE_STATE_REVERSIBLE: false }),
      remove: () => this.removeSlot(slotId),
    }
  }

  /** A slot whose model is gone has no id; it isn't drawn. */
  getAllSlots(): ModelSlot[] {
    return this.slotIds.map((slotId) => {
      const model = this.findModel(slotId)
      if (!model) return { slotType: 'default', component: null }
      return { slotId, slotType: model.data.get('slotType'), slotName: model.data.get('slotName') }
    })
  }

  removeSlot(slotId: string) {
    this.store(this.slotIds.filter((id) => id !== slotId))
    this.models.deleteModel(slotId)
  }

  private findModel(slotId: string): BaseModel | undefined {
    return this.models.isModelExist(slotId) ? this.models.getModelSync<BaseModel>(slotId) : undefined
  }

  private get models() {
    return orvuDepsContainer.get(IModelService)
  }

  private get slotIds(): string[] {
    return this.data.getIn('slots')
  }

  private store(slotIds: string[]) {
    this.data.set('slots', slotIds, { UNSAFE_STATE_REVERSIBLE: false })
  }
}
