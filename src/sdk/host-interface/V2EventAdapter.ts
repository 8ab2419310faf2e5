import { activityEvents } from '../elements/activity/activityEvents'
import { chemicalFormulaEditEvents, mathFormulaEditEvents } from '../elements/formula/formulaEditEvents'
import { geometryEvents } from '../elements/geometry/geometryEvents'
import { poetryEvents } from '../elements/poetry/poetryEvents'
import { remarkEvents } from '../elements/remark/remarkEvents'
import { tableEvents } from '../elements/table/tableEvents'
import { topicEvents } from '../elements/topic/topicEvents'
import { vocabularyPageEvents } from '../elements/word-card/vocabularyPageEvents'
import type { IDisposable } from '../kernel/base/Disposable'
import type { Event } from '../kernel/base/Emitter'
import { orvuDepsContainer } from '../kernel/di/container'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageEventService } from '../kernel/ids/IStageEventService'
import { IStageService } from '../kernel/ids/IStageService'
import { IThumbnailsService } from '../kernel/ids/IThumbnailsService'
import { textEditorManager } from '../text-layer/textEditorManager'

export type HostCallback = (value?: any) => void
type Subscribe = (callback: HostCallback) => IDisposable

/** The value goes to the host as it is. */
const passOn =
  <Value>(source: () => Event<Value>): Subscribe =>
  (callback) =>
    source()(callback)

/** By the names that hosts of the older interface know. */
const hostEvents: Record<string, Subscribe> = {
  'stage.goBackActions': passOn(() => orvuDepsContainer.get(IHistoryService).onAfterUndo),
  'stage.redoActions': passOn(() => orvuDepsContainer.get(IHistoryService).onAfterRedo),
  'stage.setActElements': (callback) =>
    orvuDepsContainer
      .get(ISelectionService)
      .onSelectedElementChange(({ newSelectedElementIds }) => callback(newSelectedElementIds)),
  'stage.dbClick': passOn(() => orvuDepsContainer.get(IStageEventService).onBlankDbClick),
  'slide.slideZoomChanged': passOn(() => orvuDepsContainer.get(ISlideService).onSlideZoomChange),
  'event.dataChange': passOn(() => orvuDepsContainer.get(ICoursewareService).onLocalChanged),
  'event.syncBegin': passOn(() => orvuDepsContainer.get(ICoursewareService).onSyncingTruly),
  'event.syncEnd': passOn(() => orvuDepsContainer.get(ICoursewareService).onSyncEnd),
  'slide.goto': (callback) => orvuDepsContainer.get(IStageService).onSlideSwitch(callback),
  afterSlideMount: passOn(() => orvuDepsContainer.get(ISlideService).registerSlideMount),
  'event.thumbnailsChange': passOn(() => orvuDepsContainer.get(IThumbnailsService).onChange),
  'event.pasteSlide': passOn(() => orvuDepsContainer.get(IClipboardProvider).onPasteSlide),
  'animation.updateActAnimation': passOn(
    () => orvuDepsContainer.get(IAnimationService).animation.onActAnimationsChange,
  ),
  'event.updateSelectedPage': passOn(() => orvuDepsContainer.get(IStageService).onUpdateSelectedPage),
  'element.Table.updateStatus': passOn(() => tableEvents.onTableStateChanged),
  'element.Table.setActCells': passOn(() => tableEvents.onCellsHaveActive),
  'element.Remark.active': (callback) => remarkEvents.onRemarkLayoutPropertyPanelActive(() => callback()),
  'element.Topic.selectStatusChange': passOn(() => topicEvents.onNodeSelectChange),
  'element.Poetry.editModeChange': passOn(() => poetryEvents.onPoetryEditModeChanged),
  'element.textInput.selectChange': passOn(() => textEditorManager.onPropertyFeedbackChanged),
  'element.textInput.selectionFinished': passOn(() => textEditorManager.onTextAreaSelectionFinished),
  'element.Activity.activityFormulaChange': passOn(() => activityEvents.onActivityFormulaChange),
  'element.Activity.activityConfigChange': passOn(() => activityEvents.onActivityConfigChange),
  'element.VocabularyPage.focusText': passOn(() => vocabularyPageEvents.onVocabularyPageFocusChanged),
  'element.LatexFormula.toEdit.click': passOn(() => mathFormulaEditEvents.onFormulaToEdit),
  'element.ChemicalFormula.toEdit.click': passOn(() => chemicalFormulaEditEvents.onFormulaToEdit),
  'element.Geometry.markStatusChanged': (callback) =>
    geometryEvents.onMarkingStatusChange(({ status }) => callback({ isMarking: status })),
  'element.Geometry.fillStateChanged': (callback) =>
    geometryEvents.onFillStateChanged(({ status }) => callback({ isFilling: status })),
}

/** Keeps the subscriptions of one host by name and callback. */
export class V2EventAdapter {
  private disposeMap = new Map<string, Map<HostCallback, IDisposable>>()

  /** A name that nobody serves subscribes nothing. */
  on(eventName: string, callback: HostCallback) {
    const subscribe = Object.hasOwn(hostEvents, eventName) ? hostEvents[eventName] : undefined
    if (subscribe) this.register(eventName, callback, subscribe(callback))
  }

  off(eventName: string, callback: HostCallback) {
    this.unregister(eventName, callback)
  }

  register(eventName: string, callback: HostCallback, disposable: IDisposable) {
    const callbacks = this.disposeMap.get(eventName) ?? new Map<HostCallback, IDisposable>()
    this.disposeMap.set(eventName, callbacks.set(callback, disposable))
  }

  unregister(eventName: string, callback: HostCallback) {
    const callbacks = this.disposeMap.get(eventName)
    callbacks?.get(callback)?.dispose()
    callbacks?.delete(callback)
  }
}
