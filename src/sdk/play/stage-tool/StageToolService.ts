import { get, isBoolean, mergeWith } from 'lodash-es'
import { Emitter } from '../../kernel/base/Emitter'
import { inject, injectable } from '../../kernel/di/container'
import { IAnimationService } from '../../kernel/ids/IAnimationService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IEditPictureService } from '../../kernel/ids/IEditPictureService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { II18ner } from '../../kernel/ids/II18ner'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import {
  pictureMode,
  StagePlayMode,
  StageToolPlatform,
  StageToolPresets,
  StageToolSlot,
  type IStageToolService,
  type StageToolConfig,
  type StageToolServiceApi,
  type StageToolSlotItem,
} from '../../kernel/ids/IStageToolService'
import { IThumbnailsService } from '../../kernel/ids/IThumbnailsService'
import type { UtilSlotHandle } from '../../kernel/ids/slots'
import { StageToolBar } from './StageToolBar'
import { stageToolTexts } from './stageToolTexts'

/** Views are taken over as they are; everything else is merged member by member into new records. */
function mergeStageTools(...configs: StageToolConfig[]): StageToolConfig {
  return mergeWith({}, ...configs, (_old: unknown, value: unknown) =>
    value !== null && typeof value === 'object' && '$$typeof' in value ? value : undefined,
  )
}

/** Keeps what the tool bar shows: the presets, over them what the host and other services want. */
@injectable()
export class StageToolService implements IStageToolService {
  private stageToolConfig: StageToolConfig = {}
  private userStageToolConfig: StageToolConfig = {}
  /** The open path of the more menu. */
  private activeMenu: string[] = []
  private _playMode: `${StagePlayMode}` = StagePlayMode.none
  private _activeKey = ''
  /** There is no bar while editing. */
  private bar?: UtilSlotHandle

  private setToolEvent = new Emitter<string>()
  private setFullScreenEvent = new Emitter<boolean>()
  private changeToolEvent = new Emitter<StageToolSlotItem | undefined>()
  private stageToolThemeConfigUpdate = new Emitter()
  private subjectsToolsClickEvent = new Emitter<{ type: string; isLogin: boolean }>()
  private shapeSelectorClickEvent = new Emitter()
  onSetToolEvent = this.setToolEvent.event
  onSetFullScreenEvent = this.setFullScreenEvent.event
  onChangeToolEvent = this.changeToolEvent.event
  onStageToolThemeConfigUpdate = this.stageToolThemeConfigUpdate.event
  onSubjectsToolsClick = this.subjectsToolsClickEvent.event
  onShapeSelectorClick = this.shapeSelectorClickEvent.event

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(IAnimationService) private animationService: IAnimationService,
    @inject(IThumbnailsService) private thumbnailsService: IThumbnailsService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IConfigService) private configService: IConfigService,
    @inject(II18ner) private i18ner: II18ner,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IEditPictureService) private editPictureService: IEditPictureService,
    @inject(StageToolPresets) private getPresets: StageToolPresets,
  ) {
    if (!configService.isEditMode()) this.showBar()
  }

  private showBar() {
    this.bar = this.stageService.addUtilSlot(StageToolBar, this.getProps(), 'unscrollSlot')
    this.stageService.onReset(() => this.cleanUp())

    const stageOptions = this.configService.getUserInterface().kernel?.stage
    this._playMode = pictureMode(stageOptions?.playMode)
    if (this._playMode !== StagePlayMode.none) {
      this.selectionService.disableSelection()
      this.editPictureService.init(this._playMode)
    }
    // The presets read their texts as soon as they are drawn.
    this.i18ner.addResources(stageToolTexts)
    this.stageToolConfig = this.getPresets(this._playMode)
    this.userStageToolConfig = stageOptions?.stageTool ?? {}
    this.listenSlideChange()
    this.updateStageToolConfig(this.userStageToolConfig)
  }

  listenSlideChange() {
    this.stageService.onSlideSwitch(() => this.forceUpdateStageTool())
    this.stageService.onSlideNumChange(() => this.forceUpdateStageTool())
    this.stageService.onInitDataUpdate(() => this.forceUpdateStageTool())
    // A step may have brought or taken slides.
    this.historyService.onAfterUndo(() => this.forceUpdateStageTool())
    this.historyService.onAfterRedo(() => this.forceUpdateStageTool())
  }

  forceUpdateStageTool() {
    this.bar?.update(this.getProps())
  }

  getProps() {
    return { config: this.stageToolConfig, serviceApi: this.getServiceInjectionAPI() }
  }

  getPlayMode() {
    return this._playMode
  }

  getServiceInjectionAPI(): StageToolServiceApi {
    const { stageService, slideService, animationService, thumbnailsService, historyService } = this
    return {
      prev: () => this.prev(),
      next: () => this.next(),
      goto: (slideIndex) => stageService.jumpSlide(slideIndex),
      getCurrentSlideIndex: () => stageService.getCurrSlideIndex() + 1,
      getSlidesLength: () => stageService.getSlideIds().length,
      getThumbnailsHTML: (slideIds) => thumbnailsService.getThumbnails(slideIds, 'html', { isImmediately: true }),
      getSlideIds: () => [...stageService.getSlideIds()],
      getScaleRatio: () => slideService.getScaleRatio(),
      getSlideSize: (slideId) => slideService.getSize(slideId),
      getPrevPlayDone: () => animationService.getPrevPlayDone(),
      getNextPlayDone: () => animationService.getNextPlayDone(),
      onSlideActionChange: (listener) => historyService.onSlideActionChange(listener),
      setActiveMenu: (path) => {
        if (!Array.isArray(path)) throw new Error(`setActiveMenu error: invalid menuPath, ${path}`)
        this.activeMenu = path
      },
      getActiveMenu: () => this.activeMenu,
    }
  }

  // What the bar shows

  /** The host's settings count on every update; only the present change goes before them. */
  updateStageToolConfig(change: StageToolConfig) {
    this.stageToolConfig = mergeStageTools(this.stageToolConfig, this.userStageToolConfig, change)
    this.forceUpdateStageTool()
  }

  updateStagePlayMode(playMode: `${StagePlayMode}`) {
    this._playMode = playMode
    this.updateStageToolConfig(this.getPresets(playMode))
    this.editPictureService.updatePlayMode(playMode)
  }

  mergeSlotItems(
    slot: `${StageToolSlot}`,
    slotItems: Record<string, StageToolSlotItem>,
    platform: `${StageToolPlatform}` = StageToolPlatform.pc,
  ) {
    this.updateStageToolConfig({ custom: { [platform]: { [slot]: { slotItems } } } })
  }

  setSlotItemVisibility(id: string, isShown: boolean) {
    if (!id || !isBoolean(isShown)) throw new Error(`参数不合法 id:${id} show: ${isShown}`)
    const slots = this.stageToolConfig.custom?.[this.stageToolConfig.platform ?? StageToolPlatform.pc]
    const { operateToolSlot, slideToolSlot, teachToolSlot } = slots ?? {}
    const items = { ...operateToolSlot?.slotItems, ...slideToolSlot?.slotItems, ...teachToolSlot?.slotItems }
    const item = Object.values(items).find((each) => each.id === id)
    if (!item) throw new Error(`id为${id} 的slotItem不存在`)
    item.show = isShown
    // The bar draws anew for a new configuration only.
    this.stageToolConfig = { ...this.stageToolConfig }
    this.forceUpdateStageTool()
  }

  /** From now on this is what the host wants, so later updates leave it. */
  setStageToolSlotsVisibility(visibility: Partial<Record<`${StageToolSlot}`, boolean>>) {
    const custom = Object.fromEntries(
      Object.entries(this.stageToolConfig.custom ?? {}).map(([platform, slots]) => [
        platform,
        Object.fromEntries(
          Object.values(StageToolSlot).map((slot) => {
            const show: unknown = get(visibility, slot)
            return [slot, isBoolean(show) ? { ...slots[slot], show } : slots[slot]]
          }),
        ),
      ]),
    )
    this.userStageToolConfig = { ...this.userStageToolConfig, custom }
    this.updateStageToolConfig({ custom })
  }

  // The active tool

  setActiveKey(key: string) {
    this._activeKey = key
  }

  getActiveKey() {
    return this._activeKey
  }

  setTool(key = '') {
    this.setToolEvent.fire(key)
  }

  changeTool(item?: StageToolSlotItem) {
    this.changeToolEvent.fire(item)
  }

  cleanUp() {
    this.activeMenu = []
  }

  setFullScreen(isFullScreen: boolean) {
    this.setFullScreenEvent.fire(isFullScreen)
  }

  triggerSubjectsToolsClick(type: string, isLogin: boolean) {
    this.subjectsToolsClickEvent.fire({ type, isLogin })
  }

  triggerStageToolThemeConfigUpdate() {
    this.stageToolThemeConfigUpdate.fire()
  }

  triggerShapeSelectorClick() {
    this.shapeSelectorClickEvent.fire()
  }

  next() {
    return this.stageService.next()
  }

  prev() {
    return this.stageService.prev()
  }
}
