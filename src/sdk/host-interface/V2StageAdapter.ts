import { recordStep } from '../editing/history/recordStep'
import type { Listener } from '../kernel/base/Emitter'
import type { Size } from '../kernel/base/PositionInfo'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IIntegrationService } from '../kernel/ids/IIntegrationService'
import type { ThumbnailOutput } from '../kernel/ids/IScreenshotService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { IStorageService } from '../kernel/ids/IStorageService'
import { IThumbnailsService, type ThumbnailChange, type ThumbnailOptions } from '../kernel/ids/IThumbnailsService'
import { notImplemented } from './notImplemented'

/** Known by its name, so that code of a host that was loaded apart can ask for it. */
export const IStage: ServiceId<V2StageAdapter> = Symbol.for('IStage')

/** The board as hosts see it. Slide ids are model ids unless a name says "data". */
@injectable()
export class V2StageAdapter {
  preDiff = notImplemented
  setMaxHistoryActions = notImplemented
  connectDiff = notImplemented
  setSilentMode = notImplemented
  cancelSilentMode = notImplemented
  goBackActions = notImplemented

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(IThumbnailsService) private thumbnailsService: IThumbnailsService,
    @inject(IStorageService) private storageService: IStorageService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IIntegrationService) private integrationService: IIntegrationService,
  ) {}

  registerIntegration(hooks: Parameters<IIntegrationService['register']>[0]) {
    this.integrationService.register(hooks)
  }

  /** The new slide comes to the given place, by default to the end; nothing comes before the first slide. */
  async addSlideAndGoto({ addSlideData }: { addSlideData?: { options?: { index?: number } } } = {}) {
    const slideCount = this.getSlideIds().length
    const index = Math.min(addSlideData?.options?.index ?? slideCount, slideCount)
    await this.stageService.addSlide({ index: Math.max(0, index - 1) })
    this.stageService.jumpSlide(index)
  }

  /** Slides that aren't listed leave the board. */
  adjustSlide({ slideIds }: { slideIds: string[] }) {
    recordStep(() => this.stageService.adjustSlideOrder(slideIds))
  }

  resize(size: Size) {
    this.stageService.resize(size)
  }

  clearActiveElements() {
    this.selectionService.clearActiveElements()
  }

  setActiveElements(elementIds: string[]) {
    this.selectionService.setSelectedElementIds(elementIds)
  }

  getActElements(): string[] {
    return [...this.selectionService.getSelectedElementIds()]
  }

  getCoursewareInfo() {
    const { cid, localCid, name, version, document_version, client_version } = this.storageService.currentCourseware
    const { width, height } = this.slideService.getSize()
    return {
      currentSlideIndex: this.stageService.getCurrSlideIndex(),
      currentSlideId: this.getCurrentSlideDataId(),
      slideCount: this.getSlideIds().length,
      boardSize: this.getSlideSize(),
      coursewareId: cid,
      localCid,
      coursewareName: name,
      coursewareVersion: version,
      coursewareWidth: width,
      coursewareHeight: height,
      document_version,
      client_version,
      version,
    }
  }

  getSlideIds(): string[] {
    return this.stageService.getSlideIds()
  }

  getSlideSize(): Size {
    return this.stageService.getSlideSize()
  }

  getSlideModelJsonById(slideIds: string[]) {
    return this.stageService.getSlideModelJsonById(slideIds)
  }

  getCurrentSlideId(): string {
    return this.stageService.getCurrSlideId()
  }

  getCurrentSlideDataId(): string {
    return this.stageService.getCurrSlideDataId()
  }

  /** `firstPageSize`: how many slides can be seen at once in the host's list. */
  initThumbnails(firstPageSize?: number) {
    void this.thumbnailsService.initThumbnails({ slideIds: this.getSlideIds(), firstPageSize })
  }

  getThumbnails(slideIds = this.getSlideIds(), type: `${ThumbnailOutput}` = 'html', options?: ThumbnailOptions) {
    return this.thumbnailsService.getThumbnails(slideIds, type, options)
  }

  onThumbnailsChange(callback: Listener<ThumbnailChange>) {
    return this.thumbnailsService.onChange(callback)
  }

  onStageDidMount(callback: () => void) {
    return this.stageService.registerStageMount(() => callback())
  }

  getSlideIdByIndex(index: number): string | undefined {
    return this.getSlideIds()[index]
  }
}
