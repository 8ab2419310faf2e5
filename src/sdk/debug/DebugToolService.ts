import { sdkVersion } from '../kernel/constants/sdkVersion'
import { inject, injectable } from '../kernel/di/container'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { ICommandService } from '../kernel/ids/ICommandService'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IConfigService } from '../kernel/ids/IConfigService'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { IDbManager } from '../kernel/ids/IDbManager'
import type { IDebugToolService } from '../kernel/ids/IDebugToolService'
import { IDrawLayerService } from '../kernel/ids/IDrawLayerService'
import { IElementService } from '../kernel/ids/IElementService'
import { IGroupService } from '../kernel/ids/IGroupService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { ILogService, LoggerName, type Logger } from '../kernel/ids/ILogService'
import { IModelIdService } from '../kernel/ids/IModelIdService'
import { IModelService } from '../kernel/ids/IModelService'
import { IPropertyPanelProvider } from '../kernel/ids/IPropertyPanelProvider'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISketchpadService } from '../kernel/ids/ISketchpadService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { IStageToolService } from '../kernel/ids/IStageToolService'
import { IThumbnailsService } from '../kernel/ids/IThumbnailsService'
import { openWebPage } from '../kernel/utils/openWebPage'
import { DebugToolBar, type DebugToolBarProps } from './DebugToolBar'
import { LoggerDebugTool } from './LoggerDebugTool'

/** For the whole page: cuts and copies take turns. */
let copyPresses = 0

/** Puts the services within reach of the page's console, and a bar of buttons over the stage when debugging. */
@injectable()
export class DebugToolService implements IDebugToolService {
  private logger: Logger
  private loggerDebugTool: LoggerDebugTool

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(IStageToolService) private stageToolService: IStageToolService,
    @inject(IAnimationService) private animationService: IAnimationService,
    @inject(ICoursewareService) private coursewareService: ICoursewareService,
    @inject(IHistoryService) private historyService: IHistoryService,
    @inject(IThumbnailsService) private thumbnailsService: IThumbnailsService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IClipboardProvider) private clipboardProvider: IClipboardProvider,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IGroupService) private groupService: IGroupService,
    @inject(IDrawLayerService) _drawLayerService: IDrawLayerService,
    @inject(ILogService) logService: ILogService,
    @inject(IModelService) private modelService: IModelService,
    @inject(IComponentService) _componentService: IComponentService,
    @inject(IModelIdService) private modelIdService: IModelIdService,
    @inject(IPropertyPanelProvider) private propertyPanelProvider: IPropertyPanelProvider,
    @inject(IConfigService) private configService: IConfigService,
    @inject(IElementService) _elementService: IElementService,
    @inject(ICommandService) private commandService: ICommandService,
    @inject(ISketchpadService) private sketchpadService: ISketchpadService,
    @inject(IDbManager) private dbManager: IDbManager,
  ) {
    this.logger = logService.getLogger(LoggerName.DEBUG_TOOL)
    this.loggerDebugTool = new LoggerDebugTool(logService)
  }

  init({ debug }: { debug: boolean }) {
    const handle = {
      version: sdkVersion,
      logger: this.loggerDebugTool,
      modelService: this.modelService,
      selectionService: this.selectionService,
      stageService: this.stageService,
      historyService: this.historyService,
      groupService: this.groupService,
      slideService: this.slideService,
      modelIdService: this.modelIdService,
      thumbnailsService: this.thumbnailsService,
      animationService: this.animationService,
      coursewareService: this.coursewareService,
      propertyPanel: this.propertyPanelProvider,
      configService: this.configService,
      commandService: this.commandService,
      sketchpadService: this.sketchpadService,
      stageToolService: this.stageToolService,
    }
    Object.assign(window, { ORVU_DEBUG: handle })
    if (!debug) return
    this.injectToolBtn()
    this.spyOnEvent()
  }

  injectToolBtn() {
    const props: DebugToolBarProps = {
      onSave: () => this.coursewareService.reset(),
      onUndo: () => this.historyService.undo(),
      onRedo: () => this.historyService.redo(),
      onCopy: () => {
        if (copyPresses++ % 2) this.clipboardProvider.copyElements()
        else this.clipboardProvider.cutElements()
      },
      onPaste: () => void this.clipboardProvider.pasteElements(),
      exportOriginXML: () => this.openSlideFile(),
      extractModelData: () =>
        this.dbManager.set(
          'COURSEWARE_TEMP_INFO',
          'coursewareModelData',
          this.coursewareService.getCoursewareSaveInfo({ needAnimation: true }),
        ),
      buttonList: [
        { text: '设置垂直居中', cb: () => this.centerVertically() },
        { text: '放大slide', cb: () => this.slideService.setSlideZoom(this.slideService.getSlideZoom() + 0.2) },
        { text: '缩小slide', cb: () => this.slideService.setSlideZoom(this.slideService.getSlideZoom() - 0.2) },
        { text: '旋转slide', cb: () => this.stageService.setSlideRotation(this.stageService.getSlideRotation() + 90) },
      ],
    }
    const slot = this.stageService.addUtilSlot(DebugToolBar, props)
    this.stageService.onSlideSwitch(() => slot.update(props))
  }

  /** Tells who keeps events from going on. */
  spyOnEvent() {
    const { logger } = this
    const { stopPropagation } = Event.prototype
    Event.prototype.stopPropagation = function (this: Event) {
      logger.warn(`[Event.stopPropagation]: 事件 ${this.type} 被阻止了冒泡, `, this.currentTarget)
      stopPropagation.call(this)
    }
  }

  private openSlideFile() {
    const ending = `Slide_${this.stageService.getCurrSlideIndex()}.xml`
    const file = this.coursewareService.getCoursewareDetail().files.find(({ path }) => path.endsWith(ending))
    if (file?.url) openWebPage(file.url)
  }

  private centerVertically() {
    const [element] = this.selectionService.getSelectedElements()
    element?.ctrlElement.setEditableProperty({ verticalAlign: 'Center' })
  }
}
