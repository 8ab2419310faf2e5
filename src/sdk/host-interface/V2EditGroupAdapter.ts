import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { ICommandService } from '../kernel/ids/ICommandService'
import { IElementService } from '../kernel/ids/IElementService'
import { IGroupService } from '../kernel/ids/IGroupService'
import { ISelectionService } from '../kernel/ids/ISelectionService'

export const IEditGroup: ServiceId<V2EditGroupAdapter> = Symbol('IEditGroup')

/** Groups the selected elements and takes them apart. */
@injectable()
export class V2EditGroupAdapter {
  constructor(
    @inject(IGroupService) private groupService: IGroupService,
    @inject(ICommandService) private commandService: ICommandService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IElementService) private elementService: IElementService,
  ) {}

  canGroup(): boolean {
    return this.groupService.canGroup(this.selectedIds)
  }

  canUnGroup(): boolean {
    const [id, ...others] = this.selectedIds
    return Boolean(id) && others.length === 0 && this.groupService.isGroup(id) && !this.elementService.getIsLocked(id)
  }

  group() {
    this.commandService.executeCommand('group', { elemIds: this.selectedIds })
  }

  unGroup() {
    const [elemId, ...others] = this.selectedIds
    if (elemId && others.length === 0) this.commandService.executeCommand('unGroup', { elemId })
  }

  isAnyGrouped(): boolean {
    return this.selectedIds.some((id) => this.groupService.isGrouped(id))
  }

  private get selectedIds() {
    return this.selectionService.getSelectedElementIds()
  }
}
