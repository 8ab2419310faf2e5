/*
 * Keeps a register of panels and decides which of them become tabs. A change of selection, a slide
 * switch or new courseware data leads to `refreshPanel`, which filters and sorts the panels and
 * hands the tabs to the store. The store's answer decides whether another tab comes to the front
 * or the current one is merely updated. Updates pass through one debounced call, which reads the
 * current tab when it fires, so a tab changed in the meantime is the one updated.
 */
import { debounce } from 'lodash-es'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import {
  PropertyPanelRefresh,
  PropertyPanelTarget,
  type IPropertyPanelProvider,
  type PropertyPanelAdapterLike,
  type PropertyPanelEntry,
  type PropertyPanelTab,
} from '../../kernel/ids/IPropertyPanelProvider'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { IStageService } from '../../kernel/ids/IStageService'
import { PropertyPanelStore } from './PropertyPanelStore'

const UPDATE_DELAY_MS = 30

type Panel = PropertyPanelEntry & { level: PropertyPanelRefresh }

/** Chooses the panels for what is selected, and keeps the one in front up to date. */
@injectable()
export class PropertyPanelProvider implements IPropertyPanelProvider {
  private store = new PropertyPanelStore()
  private allPanels = new Map<string, Panel>()
  /**
   * One adapter per panel key, made at registration and reused for each later selection.
   */
  private adapters = new Map<string, PropertyPanelAdapterLike>()

  /** Changes come in bursts. */
  updateActivatedPanel = debounce(() => this.adapters.get(this.store.currentTab)?.update(), UPDATE_DELAY_MS)

  constructor(
    @inject(ISelectionService) selectionService: ISelectionService,
    @inject(IStageService) stageService: IStageService,
    @inject(IInitDataProvider) initDataProvider: IInitDataProvider,
    @inject(IHistoryService) historyService: IHistoryService,
  ) {
    const refresh = () => this.refreshPanel(selectionService.getSelectedElementIds())
    // Takes the ids from the event, whereas the other triggers carry none and must ask the
    // selection service.
    selectionService.onSelectedElementChange(({ newSelectedElementIds }) => this.refreshPanel(newSelectedElementIds))
    // By the time the page is idle, something on the new slide may be selected, or another courseware be open.
    const isOpen = () =>
      orvuDepsContainer.isBound(IStageService) && orvuDepsContainer.get(IStageService) === stageService
    stageService.onSlideSwitch(() => requestIdleCallback(() => isOpen() && refresh()))
    initDataProvider.onInitDataUpdated(refresh)
    historyService.onSlideActionChange(() => this.updateActivatedPanel())
  }

  register(panel: PropertyPanelEntry) {
    const { key, level = PropertyPanelRefresh.Single, activated, adapter: Adapter } = panel
    // Checked before anything is stored, so a rejected panel leaves the first one and its adapter
    // untouched.
    if (this.allPanels.has(key)) throw new Error(`register panel error: same key ${key}`)
    this.allPanels.set(key, { ...panel, level })
    // Hands the panel a callback that brings it to the front. It has no effect while the panel
    // isn't among the tabs shown.
    activated?.(() => this.activatePanel(key))
    if (Adapter) this.adapters.set(key, new Adapter())
  }

  getStore() {
    return this.store
  }

  activatePanel(key: string) {
    if (this.store.updateCurrentTab(key)) this.updateActivatedPanel()
  }

  refreshPanel(selectedElementIds: string[]) {
    // With a selection, all fitting element panels become tabs. Without one, only the first
    // fitting slide panel does, and its tab carries no adapter, though updates still find it
    // through `adapters`.
    const tabs =
      selectedElementIds.length > 0
        ? this.panelsFor(PropertyPanelTarget.Element, selectedElementIds).map((panel) => ({
            ...toTab(panel),
            adapter: this.adapters.get(panel.key),
          }))
        : this.panelsFor(PropertyPanelTarget.Slide, selectedElementIds).slice(0, 1).map(toTab)

    // If nothing fits, the previous tabs stay.
    if (tabs.length === 0) return
    // Other tabs bring the first one to the front. With the same keys the user's current tab is
    // kept and only updated, for instance when moving from one shape to another.
    if (this.store.updateTabs(tabs)) this.activatePanel(tabs[0].key)
    else this.updateActivatedPanel()
  }

  /** The most specific panels first. */
  sortPanels(panels: Panel[]) {
    // Sorts the given array in place; `panelsFor` passes a fresh one. Panels of equal level keep
    // their order of registration.
    return panels.sort((one, other) => other.level - one.level)
  }

  private panelsFor(target: PropertyPanelTarget, selectedElementIds: string[]) {
    return this.sortPanels(
      [...this.allPanels.values()].filter(
        ({ category, isShow }) => category === target && (isShow?.({}, selectedElementIds) ?? true),
      ),
    )
  }
}

const toTab = ({ key, name, component }: Panel): PropertyPanelTab => ({ key, name, component })
