import type { RegisteredWidget } from '../../editing/widgets/WidgetManager'
import { ElementsMoveObserver, type MoveKind } from '../../editing/widgets/ElementsMoveObserver'
import { RotateOriginWidget } from '../../editing/widgets/rotate-origin/RotateOriginWidget'
import { withVisibilityControl } from '../../editing/widgets/WidgetBox'
import type { WidgetConfig } from '../../kernel/ids/WidgetConfig'
import { WidgetManager } from '../../editing/widgets/WidgetManager'
import { BOUNDING_WIDGET_ID, PLAY_CTRL_TOOL_ID, PLAY_WIDGET_COLOR } from '../../kernel/constants/widgetBox'
import { inject, injectable } from '../../kernel/di/container'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { IElementService } from '../../kernel/ids/IElementService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { II18ner } from '../../kernel/ids/II18ner'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { ITransformService } from '../../kernel/ids/ITransformService'
import type { IWidgetService } from '../../kernel/ids/IWidgetService'
import type { Rect } from '../../kernel/base/PositionInfo'
import { SelectionWidget, WIDGET_BOX_ID, type SelectionWidgetProps, type SelectionWidgetState } from './SelectionWidget'
import type { PickedColor } from './toolbar/ctrlColors'
import { widgetTexts } from './toolbar/widgetTexts'

const defaultColors = () => ({ stroke: PLAY_WIDGET_COLOR, fill: PLAY_WIDGET_COLOR })
const toList = (ids: string | string[]) => (Array.isArray(ids) ? ids : [ids])

/** Shows a box with handles around what is selected while playing, and the widgets that elements bring along. */
@injectable()
export class PlayWidgetService implements IWidgetService {
  private logger: Logger
  private widgetManager: WidgetManager
  private _widgetConfigs = new Map<symbol, RegisteredWidget>()
  private _color = defaultColors()
  /** Between the events before and after a resize. */
  private resizing = false
  /** The box is transparent because its elements are being dragged. */
  private moving = false
  /** False while a widget has hidden the others. */
  private _widgetVisibility = true
  private timeFrame = 0
  private _widgetPropsPropsCache: Partial<SelectionWidgetState> = {}

  constructor(
    @inject(ILogService) logService: ILogService,
    @inject(ITransformService) transformService: ITransformService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IStageService) private stageService: IStageService,
    @inject(IModelService) private modelService: IModelService,
    @inject(IElementService) private elementService: IElementService,
    @inject(II18ner) i18ner: II18ner,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IComponentService) private componentService: IComponentService,
    @inject(IHistoryService) historyService: IHistoryService,
  ) {
    this.logger = logService.getLogger(LoggerName.WIDGET)
    i18ner.addResources(widgetTexts)
    const moveObserver = new ElementsMoveObserver({ transformService, slideService, historyService })
    moveObserver.subscribe((ids, kind) => this.updateWidgets(ids, kind))
    this.widgetManager = new WidgetManager(
      'play',
      selectionService,
      (key) => this.removeWidget(key),
      (ids) => this.addWidget(ids),
      (keysToKeep) => this.hideWidgetPart(keysToKeep),
      () => this.showWidgetPart(),
      this._widgetConfigs,
      stageService,
    )
    selectionService.onSelectedElementChange(({ newSelectedElementIds }) => {
      moveObserver.updateElement(newSelectedElementIds.map((id) => modelService.getModelSync(id)))
      this.widgetManager.addOrRemoveWidgets()
    })
    stageService.onReset(() => this.onStageReset())
    elementService.onBeforeElementResize(() => {
      this.resizing = true
      this.updateCtrlToolDisplay(false)
    })
    elementService.onElementResize(() => {
      this.resizing = false
      this.updateCtrlToolDisplay(true)
    })
    this.registerWidget(RotateOriginWidget)
  }

  init() {}

  // Kinds of widgets

  registerWidget(config: WidgetConfig) {
    this._widgetConfigs.set(config.id, { ...config, view: withVisibilityControl(config.view) })
  }

  unregisterWidget(id: symbol) {
    this._widgetConfigs.delete(id)
  }

  registerElementsWidget(elementIds: string[]) {
    for (const id of elementIds) {
      const type = this.modelService.getModelSync(id)?.data.get('_type')
      const widget = type && this.componentService.getComponentSync(type)?.customWidget
      if (widget) this.registerWidget(widget)
    }
  }

  // Colours

  getColorPickerValue() {
    return this._color
  }

  onColorPickerValueChange = ({ type, value }: PickedColor) => {
    this._color = { ...this._color, [type]: value }
  }

  onStageReset() {
    this._color = defaultColors()
  }

  // The box in the page

  toggleWidgetDisplay(isShown: boolean, elementId: string) {
    if (isShown) this.updateWidgetCssText({ opacity: '1' })
    else if (this.selectionService.getSelectedElementIds().includes(elementId))
      this.updateWidgetCssText({ opacity: '0' })
  }

  updateCtrlToolDisplay(isShown: boolean) {
    const ctrlTool = document.getElementById(PLAY_CTRL_TOOL_ID)
    if (ctrlTool) ctrlTool.style.opacity = isShown ? '1' : '0'
  }

  getWidgetWrapperDom() {
    return document.getElementById(WIDGET_BOX_ID)
  }

  /** Past React, for what changes with every move of the pointer. */
  updateWidgetCssText(styles: Record<string, string>, element = this.getWidgetWrapperDom()) {
    for (const [name, value] of Object.entries(styles)) element?.style.setProperty(name, value)
  }

  // Adding, updating, removing

  getWidgetKey(ids: string | string[]) {
    return Array.isArray(ids) ? BOUNDING_WIDGET_ID : ids
  }

  addWidget(ids: string | string[]) {
    const elementIds = toList(ids)
    const state = this.getElementData(elementIds)
    if (!state) return
    this.registerElementsWidget(elementIds)
    this.addSelectionBoundWidget(this.getWidgetKey(ids), state)
    this.widgetManager.addWidgets(elementIds)
  }

  addSelectionBoundWidget(key: string, state: SelectionWidgetState) {
    this.widgetManager.addWidgetIntoStage(key, SelectionWidget, this.withHandlers(state))
  }

  removeWidget(ids: string | string[]) {
    const key = this.getWidgetKey(ids)
    const widget = this.widgetManager.getWidget(key)
    if (widget) {
      widget.removeWidget()
      this.widgetManager.deleteWidget(key)
    } else this.logger.error(`Widget not found: ${key}`)
    this.widgetManager.clearWidgets()
  }

  updateWidgets(elementIds: string[], kind: MoveKind = false) {
    if (kind === 'moving') {
      if (this.moving) return
      this.moving = true
      this.updateWidgetCssText({ opacity: '0' })
      this.updateWidgetMountProps()
      return
    }
    if (kind === 'endMove') {
      this.updateWidgetMountProps()
      // A drag that ended where it began changes no element, and nothing else would bring the box back.
      this.updateSelectionWidget()
      return
    }
    if (kind === 'startMove') this.moving = false
    for (const id of elementIds) if (this.widgetManager.getWidget(id)) this.updateWidget(id)
    this.debounceUpdateWidget()
  }

  updateWidget(ids: string | string[]) {
    const key = this.getWidgetKey(ids)
    const elementIds = toList(ids)
    if (this.isElementsMoving(elementIds)) {
      this.updateWhenIsMoving(key)
      return
    }
    this.widgetManager.updateWidgets({
      selectElementIds: elementIds,
      isElementResizing: this.resizing,
      targetElementId: key,
    })
    const state = this.widgetManager.getWidget(key) && this.getElementData(elementIds)
    if (state) this.widgetManager.getWidget(key)!.updateWidgetProps(this.withHandlers(state))
  }

  isElementsMoving(elementIds: string[]) {
    return elementIds.length > 0 && elementIds.every((id) => this.elementService.getIsMoving(id))
  }

  updateWhenIsMoving(key: string) {
    const state = this._widgetPropsPropsCache as SelectionWidgetState
    if (!state.hideWidget)
      this.widgetManager.getWidget(key)?.updateWidgetProps(this.withHandlers({ ...state, hideWidget: true }))
  }

  /** Several elements change together; their common box follows once a frame. */
  debounceUpdateWidget() {
    cancelAnimationFrame(this.timeFrame)
    this.timeFrame = requestAnimationFrame(() => {
      if (this.widgetManager.getWidget(BOUNDING_WIDGET_ID)) this.updateSelectionWidget()
    })
  }

  /** The view calls this when it has been drawn at the new place. */
  updateWidgetMountProps() {
    this._widgetPropsPropsCache.onDidMount = () => {
      if (!this.moving) return
      this.moving = false
      this.updateWidgetCssText({ opacity: '1' })
    }
  }

  /** What the box shows for these elements. */
  getElementData(elementIds: string[]): SelectionWidgetState | undefined {
    const [firstId] = elementIds
    if (!firstId) return
    const first = this.modelService.isModelExist(firstId) && this.modelService.getModelSync(firstId)
    if (!first) {
      this.logger.error(`Element not found: ${firstId}`)
      return
    }
    const behaviors = elementIds.map((id) => this.elementService.getWidgetBehavior(id))
    const state: SelectionWidgetState = {
      ...this.elementService.getElementsBoundingClientRect(elementIds, false),
      hideWidget: first.ctrlElement.getIsMoving() || !this._widgetVisibility,
      ctrlRotate: behaviors.every(({ ctrlRotate }) => ctrlRotate),
      ctrlResize: behaviors.every(({ ctrlPinch }) => ctrlPinch),
      ctrlBorder: elementIds.length > 1 || (behaviors[0].ctrlBorder ?? true),
      rotation: 0,
      rotateOrigin: { x: 0, y: 0 },
    }
    return Object.assign(this._widgetPropsPropsCache, state)
  }

  private updateSelectionWidget() {
    const ids = this.selectionService.getSelectedElementIds()
    if (ids.length > 0) this.updateWidget(ids.length > 1 ? ids : ids[0])
  }

  private hideWidgetPart(keysToKeep: string[]) {
    this._widgetVisibility = false
    this.widgetManager.hideWidgets(keysToKeep)
    this.updateWidgets(this.selectionService.getSelectedElementIds())
  }

  private showWidgetPart() {
    this._widgetVisibility = true
    this.widgetManager.showWidget()
    this.updateWidgets(this.selectionService.getSelectedElementIds())
  }

  private withHandlers(state: SelectionWidgetState): SelectionWidgetProps {
    const { onWidgetRangeChange, onColorPickerValueChange } = this
    return { ...state, onWidgetRangeChange, onColorPickerValueChange, onResizeEnd: this.onActionEnd }
  }

  /** Shows the range of a resize that the elements themselves take part in only at its end. */
  private onWidgetRangeChange = (range: Rect) => {
    const { width, height } = this.slideService.getSizeInPage(range) ?? { width: 0, height: 0 }
    const corner = this.slideService.getPointInPage(range) ?? { x: 0, y: 0 }
    const offset = this.stageService.getOffset()
    const transform = `translate(${corner.x - offset.x}px, ${corner.y - offset.y}px) translateZ(0px) rotate(0deg)`
    this.updateWidgetCssText({ width: `${width}px`, height: `${height}px`, transform })
  }

  private onActionEnd = () => this.updateCtrlToolDisplay(true)
}
