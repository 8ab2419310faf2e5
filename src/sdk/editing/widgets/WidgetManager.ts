import { isEqual } from 'lodash-es'
import { BOUNDING_WIDGET_ID } from '../../kernel/constants/widgetBox'
import type { ISelectionService } from '../../kernel/ids/ISelectionService'
import type { IStageService } from '../../kernel/ids/IStageService'
import type { SlotComponent } from '../../kernel/ids/slots'
import type {
  WidgetConfig,
  WidgetContext,
  WidgetController,
  WidgetRecord,
  WidgetUpdateContext,
} from '../../kernel/ids/WidgetConfig'

/** A kind whose view takes its properties in one record, `props`, as the stage's slots hand them on. */
export type RegisteredWidget = Omit<WidgetConfig, 'view'> & { view: SlotComponent }

interface AttachedWidget {
  /** The `id` of its kind. */
  widgetId: symbol
  widgetKey: string
}

/**
 * Knows which widgets are on the stage: the box of one selected element under the element's id, the box around several
 * under `BOUNDING_WIDGET_ID`, and the widgets of single elements under keys of their own. The owner draws the boxes and
 * is asked, through its callbacks, to add and remove them; removing one has it call `clearWidgets`.
 */
export class WidgetManager {
  private _widgets = new Map<string, WidgetRecord>()
  private _selectedElementsWidgetIdMap = new Map<string, AttachedWidget[]>()
  private widgetViewControllers = new Map<string, WidgetController>()
  /** The selection that the last box was made for. */
  private lastMultipleSelectedElements: string[] = []

  constructor(
    private widgetContextMode: 'edit' | 'play',
    private selectionService: ISelectionService,
    private removeWidget: (key: string) => void,
    private addWidget: (elementIds: string | string[]) => void,
    private hideWidgetPart: (keysToKeep: string[]) => void,
    private showWidgetPart: () => void,
    /** The owner's table: kinds come and go. */
    private widgetConfigs: ReadonlyMap<symbol, RegisteredWidget>,
    private stageService: IStageService,
  ) {}

  get widgets(): ReadonlyMap<string, WidgetRecord> {
    return this._widgets
  }

  getWidget(key: string) {
    return this._widgets.get(key)
  }

  saveWidgetOperation(key: string, record: WidgetRecord) {
    this._widgets.set(key, record)
  }

  deleteWidget(key: string) {
    this._widgets.delete(key)
  }

  clearWidgets() {
    this.widgetViewControllers.clear()
    this._selectedElementsWidgetIdMap.clear()
  }

  /** Brings the boxes in line with the selection. The widgets of elements come back with the next box or update. */
  addOrRemoveWidgets() {
    const selectedIds = this.selectionService.getSelectedElementIds()
    const isMultiple = selectedIds.length > 1
    this.removeWidgets((key) => key !== BOUNDING_WIDGET_ID && !selectedIds.includes(key))
    // Before a new box comes: removing one forgets which widgets the elements have.
    if (!isMultiple || !isEqual(selectedIds, this.lastMultipleSelectedElements))
      this.removeWidgets((key) => key === BOUNDING_WIDGET_ID)
    if (selectedIds.length === 0) return

    this.lastMultipleSelectedElements = [...selectedIds]
    if (isMultiple) {
      this.removeWidgetWhenMultipleSelect()
      if (!this._widgets.has(BOUNDING_WIDGET_ID)) this.addWidget(selectedIds)
    } else if (!this._widgets.has(selectedIds[0])) this.addWidget(selectedIds[0])
  }

  removeWidgetWhenMultipleSelect() {
    this.removeWidgets((key) => key !== BOUNDING_WIDGET_ID)
  }

  hideWidgets(keysToKeep: string[]) {
    for (const [key, record] of this._widgets) if (!keysToKeep.includes(key)) record.visible = false
  }

  showWidget() {
    for (const record of this._widgets.values()) record.visible = true
  }

  addWidgetIntoStage(
    key: string,
    view: SlotComponent,
    props: object & { visible?: boolean },
    controller?: WidgetController,
  ) {
    const slot = this.stageService.addUtilSlot(view, { props })
    this.saveWidgetOperation(key, {
      updateWidgetProps: (newProps) => slot.update({ props: newProps }),
      removeWidget: () => slot.remove(),
      visible: props.visible ?? true,
      controller,
    })
  }

  /** Attaches what the elements may have and don't have yet. */
  addWidgets(elementIds: string[]) {
    for (const { widgetViewController, view } of this.tryCreateWidgets(elementIds, this.widgetConfigs)) {
      const { widgetKey } = widgetViewController
      this.widgetViewControllers.set(widgetKey, widgetViewController)
      const props = { visible: true, controller: widgetViewController }
      this.addWidgetIntoStage(widgetKey, view, props, widgetViewController)
    }
  }

  tryCreateWidgets(elementIds: string[], configs: ReadonlyMap<symbol, RegisteredWidget>) {
    const created: { widgetViewController: WidgetController; view: SlotComponent }[] = []
    for (const targetElementId of elementIds) {
      const attached = this._selectedElementsWidgetIdMap.get(targetElementId) ?? []
      this._selectedElementsWidgetIdMap.set(targetElementId, attached)
      const context: WidgetContext = {
        selectElementIds: elementIds,
        targetElementId,
        showWidget: this.showWidgetPart,
        hideWidget: this.hideWidgetPart,
      }
      for (const { id, canAttach, controllers, view } of configs.values()) {
        if (attached.some(({ widgetId }) => widgetId === id) || !canAttach(context)) continue
        const { editControllerCreator, playControllerCreator } = controllers
        const create = this.widgetContextMode === 'edit' ? editControllerCreator : playControllerCreator
        const widgetViewController = create(context)
        attached.push({ widgetId: id, widgetKey: widgetViewController.widgetKey })
        created.push({ widgetViewController, view })
      }
    }
    return created
  }

  updateWidgets(context: WidgetUpdateContext) {
    for (const controller of this.widgetViewControllers.values()) controller.updateController?.(context)
    for (const { controller, visible, updateWidgetProps } of this._widgets.values())
      if (controller) updateWidgetProps({ visible, controller })
    this.addWidgets(context.selectElementIds)
    this.tryRemoveInvalidWidget(context)
  }

  tryRemoveInvalidWidget(context: WidgetUpdateContext) {
    for (const targetElementId of context.selectElementIds) {
      const attached = this._selectedElementsWidgetIdMap.get(targetElementId) ?? []
      const isValid = ({ widgetId }: AttachedWidget) =>
        !this.widgetConfigs.get(widgetId)?.canDetach({ ...context, targetElementId })
      const [valid, invalid] = [attached.filter(isValid), attached.filter((widget) => !isValid(widget))]
      for (const { widgetKey } of invalid) {
        this.widgetViewControllers.delete(widgetKey)
        this._widgets.get(widgetKey)?.removeWidget()
        this._widgets.delete(widgetKey)
      }
      this._selectedElementsWidgetIdMap.set(targetElementId, valid)
    }
  }

  private removeWidgets(isUnwanted: (key: string) => boolean) {
    for (const key of [...this._widgets.keys()].filter(isUnwanted)) this.removeWidget(key)
  }
}
