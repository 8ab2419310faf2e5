import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { ICommandService } from '../kernel/ids/ICommandService'
import { IElementService } from '../kernel/ids/IElementService'
import { IGroupService } from '../kernel/ids/IGroupService'
import { ISelectionService } from '../kernel/ids/ISelectionService'

export const IEditMenu: ServiceId<V2EditMenuAdapter> = Symbol('IEditMenu')

/** What a host's menu does to the selected elements. */
@injectable()
export class V2EditMenuAdapter {
  constructor(
    @inject(IElementService) private elementService: IElementService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IClipboardProvider) private clipboardProvider: IClipboardProvider,
    @inject(ICommandService) private commandService: ICommandService,
    @inject(IGroupService) private groupService: IGroupService,
  ) {}

  canLock(): boolean {
    const ids = this.selectionService.getSelectedElementIds()
    const isGrouped = ids.some((id) => this.groupService.isGrouped(id))
    return this.lockable.length > 0 && !isGrouped && !ids.every((id) => this.elementService.getIsLocked(id))
  }

  canUnlock(): boolean {
    const ids = this.selectionService.getSelectedElementIds()
    return this.lockable.length > 0 && ids.some((id) => this.elementService.getIsLocked(id))
  }

  lock() {
    this.commandService.executeCommand('setLock', { elemIds: this.lockable.map(({ id }) => id), isLocked: true })
  }

  unlock() {
    const elemIds = this.selectionService.getSelectedElementIds()
    this.commandService.executeCommand('setLock', { elemIds, isLocked: false })
  }

  isStashEmpty(): boolean {
    return this.clipboardProvider.isStashEmpty()
  }

  horizontalMirror() {
    this.commandService.executeCommand('horizontalMirrorCommand')
  }

  verticalMirror() {
    this.commandService.executeCommand('verticalMirrorCommand')
  }

  rotateLeft90() {
    this.commandService.executeCommand('rotateElement', { angleInDegree: -90 })
  }

  rotateRight90() {
    this.commandService.executeCommand('rotateElement', { angleInDegree: 90 })
  }

  private get lockable() {
    return this.selectionService.getSelectedElements().filter(({ ctrlElement }) => ctrlElement.canLock())
  }
}
