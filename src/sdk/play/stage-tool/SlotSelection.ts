/*
 * Keeps the active tool of one slot and decides what a click or a request does to it. The
 * selection starts with the key from the service, which may belong to another slot, and knows no
 * items until `setItems` has run, so that call comes before the others. Changes go through
 * `setActive`, which stores the id and informs the owner through `onChange`.
 */
import type { IEventService } from '../../kernel/ids/IEventService'
import { StageToolKey, type IStageToolService, type StageToolSlotItem } from '../../kernel/ids/IStageToolService'

interface SlotSelectionOptions {
  stageToolService: Pick<IStageToolService, 'getActiveKey' | 'setActiveKey' | 'changeTool'>
  eventService: Pick<IEventService, 'emit'>
  /** Becomes active when an item that can't be active itself is clicked. */
  defaultId: string
  onChange(activeId: string): void
}

/** Which tool of a slot is active. At most one is. */
export class SlotSelection {
  private items: readonly StageToolSlotItem[] = []
  activeId: string

  constructor(private options: SlotSelectionOptions) {
    this.activeId = options.stageToolService.getActiveKey()
  }

  setItems(items: readonly StageToolSlotItem[]) {
    this.items = items
  }

  /** `isFromBus`: a host asked for it, so it isn't told as a click. */
  select(key: string, isFromBus = false) {
    const { stageToolService, eventService, defaultId } = this.options
    const item = this.find(key)
    const current = this.find(this.activeId)
    // An item that can't be active is announced as the selector, and one with `preventDefault` not
    // at all.
    if (!isFromBus && !item?.preventDefault)
      eventService.emit('stageTool.click', item?.activable ? key : StageToolKey.selector)

    // A second click on the active tool ends here, without running `onClick` again; with
    // `canToggle` it switches the tool off.
    if (current && key === this.activeId) {
      if (current.canToggle) this.deactivate(current)
      return
    }
    // Three outcomes: an activable tool takes over; a plain item hands the slot to the default
    // tool; one with `canChangeActiveStatus: false` or `preventDefault` leaves the active tool
    // alone. With the pen active, 'more' leads to the selector, while 'undo' keeps the pen.
    if (item?.activable) {
      stageToolService.setActiveKey(key)
      this.activate(item, key, current)
    } else if (key !== defaultId && item?.canChangeActiveStatus !== false && !item?.preventDefault)
      this.activate(this.find(defaultId), defaultId, current)
    item?.onClick?.()
  }

  /** Every slot hears every request, also for tools that lie in another one. */
  handleSetTool(key: string) {
    if (key === this.activeId) return
    if (key) this.select(key)
    else if (!this.options.defaultId) this.deactivate(this.find(this.activeId))
  }

  activateDefault() {
    // Not finding the id means that nothing is active or that the tool lies in another slot.
    if (this.find(this.activeId)) return
    // If several items ask to be active from the start, the last one wins.
    const item = this.items.findLast(({ activable, defaultActivated }) => activable && defaultActivated)
    if (item?.id) this.select(item.id)
  }

  private find(key: string) {
    return key ? this.items.find(({ id }) => id === key) : undefined
  }

  private activate(item: StageToolSlotItem | undefined, id: string, current: StageToolSlotItem | undefined) {
    // The new id is stored before the callbacks run, so they already see the new state. The old
    // tool is switched off before the new one is switched on.
    this.setActive(id)
    current?.onActiveStatusChange?.(false)
    item?.onActiveStatusChange?.(true)
    this.options.stageToolService.changeTool(item)
  }

  private deactivate(item: StageToolSlotItem | undefined) {
    this.setActive('')
    item?.onActiveStatusChange?.(false)
  }

  private setActive(id: string) {
    this.activeId = id
    this.options.onChange(id)
  }
}
