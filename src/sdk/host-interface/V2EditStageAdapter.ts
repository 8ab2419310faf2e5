import { debounce } from 'lodash-es'
import { findSlide } from '../animation/players/slideTransition'
import type { CopySlidesRequest } from '../editing/clipboard/clipboardRecords'
import paper from '../kernel/base/paper'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { IConfigService } from '../kernel/ids/IConfigService'
import { ICoursewareService, type PushedVersion, type SyncOptions } from '../kernel/ids/ICoursewareService'
import { IElementService } from '../kernel/ids/IElementService'
import { IModelService } from '../kernel/ids/IModelService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { audioHackManager } from '../kernel/media/audioHackManager'
import { textEditorManager } from '../text-layer/textEditorManager'
import { fetchThemeMaterials, type ThemeMaterials } from './fetchThemeMaterials'
import { notImplemented } from './notImplemented'

export const IEditStage: ServiceId<V2EditStageAdapter> = Symbol('IEditStage')

/** The user counts as busy, or as idle, this long after the last event that says so. */
const PAUSE_MS = 300

interface ThemeRequest {
  /** 0 and -1 are plain themes without pictures of their own. */
  themeId?: number | string
  themeColor?: string
  /** For all slides of a plain theme. */
  themeImage?: string
  /** Finds the theme's pictures in the server's place. */
  fetchTheme?(themeId: number): ThemeMaterials | Promise<ThemeMaterials>
}

/** What hosts do to the board while it is edited. Slide ids are model ids. */
@injectable()
export class V2EditStageAdapter {
  private isAnyElementResizing = false
  private isAnyElementRotating = false
  private isUserInteracting = false

  coursewareCreate = notImplemented
  watchHistoryActions = notImplemented

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IModelService) private modelService: IModelService,
    @inject(ICoursewareService) private coursewareService: ICoursewareService,
    @inject(IConfigService) private configService: IConfigService,
    @inject(IClipboardProvider) private clipboardProvider: IClipboardProvider,
    @inject(IElementService) private elementService: IElementService,
  ) {
    this.followInteraction()
  }

  /** For the life of the page: hosts never give an interface back. */
  private followInteraction() {
    this.elementService.onBeforeElementResize(() => (this.isAnyElementResizing = true))
    this.elementService.onElementResize(() => (this.isAnyElementResizing = false))
    this.elementService.onElementsStartRotate(() => (this.isAnyElementRotating = true))
    this.elementService.onElementsFinishRotate(() => (this.isAnyElementRotating = false))
    for (const [event, isInteracting] of [
      ['keydown', true],
      ['mousedown', true],
      ['keyup', false],
      ['mouseup', false],
    ] as const)
      document.body.addEventListener(
        event,
        debounce(() => (this.isUserInteracting = isInteracting), PAUSE_MS),
      )
    // A key that is let go in another window is never heard of.
    globalThis.addEventListener?.('blur', () => (this.isUserInteracting = false))
  }

  isInteracting(): boolean {
    return (
      this.isUserInteracting ||
      this.isAnyElementResizing ||
      this.isAnyElementRotating ||
      this.isAnyElementMoving() ||
      textEditorManager.isAnyTextEditing()
    )
  }

  isAnyElementMoving(): boolean {
    return this.slideService.getElementIds().some((id) => this.elementService.getIsMoving(id))
  }

  copySlides(request: CopySlidesRequest): boolean {
    return this.clipboardProvider.copySlides(request)
  }

  /** The slides stay: the host deletes them. */
  cutSlides(request: CopySlidesRequest): boolean {
    return this.clipboardProvider.cutSlides(request)
  }

  paste() {
    return this.clipboardProvider.pastSlides()
  }

  /** `gotoSlideIndex` counts before anything is deleted. */
  delSlideAndGoto({ delSlideList, gotoSlideIndex }: { delSlideList: string[]; gotoSlideIndex: number }) {
    const nextSlideId = this.getSlideIds()[gotoSlideIndex]
    this.stageService.deleteSlides(delSlideList)
    this.stageService.jumpSlideById(nextSlideId)
  }

  getDebugConfig() {
    return this.configService.getDebugConfig()
  }

  getUserInterface() {
    return this.configService.getUserInterface()
  }

  async applyTheme({ themeId, themeColor, themeImage, fetchTheme = fetchThemeMaterials }: ThemeRequest) {
    const id = Number(themeId ?? 0)
    const isPlain = id === 0 || id === -1
    const ownPicture = themeImage ? { coverPage: themeImage, contentPage: themeImage } : {}
    const themeMaterials = isPlain ? ownPicture : await fetchTheme(id)
    await this.stageService.applyTheme({ themeId: id, themeColor, themeMaterials })
  }

  /** Hosts hear of the end by "event.syncEnd". */
  async coursewareSync(options?: SyncOptions) {
    this.coursewareService.sync(options)
  }

  updateCoursewareInfo(pushed: PushedVersion) {
    this.coursewareService.updateCourseware(pushed)
  }

  getElementModel(modelId: string) {
    return this.modelService.getModelSync(modelId)
  }

  getSlideIds(): string[] {
    return this.stageService.getSlideIds()
  }

  /** Stops everything that sounds. */
  setSilentMode() {
    audioHackManager.setSilentMode()
  }

  startDisplay() {
    this.stageService.triggerStartDisplay()
  }

  /** Holds one cursor over the whole stage; an empty one lets it go. */
  setStageCursor(cursor?: string) {
    this.stageService.cursorManager.setCursor(cursor)
  }

  getSlideAniInfo(slideId: string) {
    const { animationOrders, transitionKey } =
      findSlide(slideId)?.data.getSome(['animationOrders', 'transitionKey']) ?? {}
    return { haveElemAni: Boolean(animationOrders?.length), haveSlideAni: Boolean(transitionKey) }
  }

  getPaper() {
    return paper
  }
}
