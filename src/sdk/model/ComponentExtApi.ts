import { orvuDepsContainer } from '../kernel/di/container'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { ILogService } from '../kernel/ids/ILogService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import type { CtrlElement, ElementEditableProperty } from './CtrlElement'

export interface CreateOptions {
  /** Makes an undo step of its own. On by default. */
  doWithRecordAction?: boolean
  errorCallback?: (error: unknown) => void
  /** What the type's creator reads. */
  [option: string]: unknown
}

/** What hosts can do with the elements of one type: the selected ones, and new ones. */
export class ComponentExtApi<Ctrl extends CtrlElement = CtrlElement> {
  protected selectionService = orvuDepsContainer.get(ISelectionService)
  protected slideService = orvuDepsContainer.get(ISlideService)
  protected historyService = orvuDepsContainer.get(IHistoryService)
  protected componentService = orvuDepsContainer.get(IComponentService)
  protected logger = orvuDepsContainer.get(ILogService)

  constructor(protected componentName: string) {}

  protected doWithRecordActionProxy = (isRecorded: boolean, action: () => void) => {
    if (typeof action !== 'function') return
    if (isRecorded) this.historyService.doWithRecordAction(action)
    else action()
  }

  getCtrlElements(): Ctrl[] {
    return this.selectionService
      .getSelectedElements()
      .filter(({ data }) => data.get('_type') === this.componentName)
      .map(({ ctrlElement }) => ctrlElement as CtrlElement as Ctrl)
  }

  eachCtrlElements(callback: (ctrlElement: Ctrl) => void) {
    if (typeof callback === 'function') this.getCtrlElements().forEach((ctrlElement) => callback(ctrlElement))
  }

  getEditableProperty(): ElementEditableProperty[] {
    return this.getCtrlElements().map((ctrlElement) => ctrlElement.getEditableProperty())
  }

  /** Opens no history bracket: callers that want one step for all wrap the call. */
  setEditableProperty(properties: ElementEditableProperty) {
    try {
      this.eachCtrlElements((ctrlElement) => ctrlElement.setEditableProperty(properties))
    } catch (error) {
      this.logger.error(`${this.componentName} setEditableProperty error:`, error)
    }
  }

  /** Adds an element to the current slide and gives its id. A failure goes to `errorCallback`. */
  async create(options: CreateOptions = {}): Promise<string[]> {
    let ids: string[] = []
    try {
      const descriptor = this.componentService.getComponentSync(this.componentName)
      if (!descriptor) throw new Error(`No component of the type ${this.componentName} is registered.`)
      if (!descriptor.creator) return ids
      const record = await descriptor.creator(options)
      this.doWithRecordActionProxy(options.doWithRecordAction ?? true, () => {
        ids = this.slideService.addElements([record])
      })
    } catch (error) {
      if (typeof options.errorCallback === 'function') options.errorCallback(error)
    }
    return ids
  }
}
