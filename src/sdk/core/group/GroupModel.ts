import { pick } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IModelService } from '../../kernel/ids/IModelService'
import { getIntersect } from '../../kernel/utils/getIntersect'
import type { ModelInit } from '../../model/BaseModel'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'

class GroupState {
  /** Model ids of the members from the lowest to the topmost. Their places are relative to the group's box. */
  @fieldType(EFieldType.saveInfo) static elements: string[]
  @fieldType(EFieldType.session) static hiddenElements: string[] = []
}

class GroupAttributes {
  /** Members that no parser could read; written back as they were. */
  @fieldType(EFieldType.saveInfo) static _unknownElements: SaveRecord[] | undefined
}

export class GroupData extends ElementData<FieldsOf<typeof GroupState> & FieldsOf<typeof GroupAttributes>> {
  static StateField: object = GroupState
  static AttributeField: object = GroupAttributes
}

export class CtrlGroup extends CtrlElement<GroupData> {
  /** Ratio lock and rotation are the members': without a value where they differ. */
  getEditableProperty(): ElementEditableProperty {
    const { ctrlRatioLocked: _ratio, ctrlRotate: _rotate, ...own } = super.getEditableProperty()
    const members = this.members.map(({ ctrlElement }) =>
      pick(ctrlElement.getEditableProperty(), ['ctrlRatioLocked', 'ctrlRotate']),
    )
    return members.length > 0 ? { ...own, ...getIntersect(members) } : own
  }

  /** Turned members need another room than the one that was asked for. */
  setEditableProperty(properties: ElementEditableProperty) {
    const marker = super.setEditableProperty(properties)
    if (('width' in properties || 'height' in properties) && this.hasTurnedMember())
      orvuDepsContainer.get(IGroupService).updateGroupRect(this.data.getId())
    return marker
  }

  /** On whatever level. */
  private hasTurnedMember(): boolean {
    return this.members.some(
      ({ data, ctrlElement }) =>
        data.get('rotation') % 180 !== 0 || (ctrlElement instanceof CtrlGroup && ctrlElement.hasTurnedMember()),
    )
  }

  getElements(): string[] {
    return [...(this.data.getIn('elements') ?? [])]
  }

  addElementsByIds(ids: readonly string[]) {
    this.data.set('elements', [...new Set([...this.getElements(), ...ids])])
  }

  /** Hides these beside the ones that are hidden already. */
  hideElementsByIds(ids: string[]) {
    if (Array.isArray(ids))
      this.data.set('hiddenElements', [...new Set([...this.data.getIn('hiddenElements'), ...ids])])
  }

  showAllElements() {
    this.data.set('hiddenElements', [])
  }

  canFlip(): boolean {
    return this.members.every(({ ctrlElement }) => ctrlElement.canFlip())
  }

  containsInnerHyperlink(event: MouseEvent): boolean {
    return this.members.some(({ ctrlElement }) => ctrlElement.containsInnerHyperlink(event))
  }

  private get members(): ElementModel[] {
    return orvuDepsContainer.get(IElementService).getElementsByIds(this.getElements())
  }
}

export class GroupModel extends ElementModel<GroupData, CtrlGroup> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: GroupData })
    const { slideId } = init.initData
    this.ctrlElement = new CtrlGroup({ slideId, data: this.data })
    this.takeMembersAlong(slideId)
  }

  /** Members that were copied with the group have not been on a slide yet. */
  private takeMembersAlong(slideId: string) {
    const initData = orvuDepsContainer.get(IInitDataService)
    const models = orvuDepsContainer.get(IModelService)
    for (const id of this.ctrlElement.getElements()) {
      const record = initData.get(id)
      if (record && record.slideId !== slideId) models.createModelByData(id, { ...record, slideId })
    }
  }
}
