import { unmountComponentAtNode } from 'react-dom'
import { inject, injectable, orvuDepsContainer } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import type { ICrossSlideElementService } from '../../kernel/ids/ICrossSlideElementService'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'

interface CrossSlideEntry {
  media: HTMLElement
  id: string
  slideId: string
  needUnmount: boolean | (() => void)
  haveModel: boolean
}

const isMedia = (node: HTMLElement): node is HTMLMediaElement => 'pause' in node

@injectable()
export class CrossSlideElementService implements ICrossSlideElementService {
  private crossSlideElements = new Map<string, CrossSlideEntry>()
  private container?: HTMLElement | null

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(ISlideService) slideService: ISlideService,
    @inject(IConfigService) private configService: IConfigService,
    @inject(IModelService) private modelService: IModelService,
  ) {
    slideService.onElementsDeleted((ids) => ids.forEach((id) => this.remove(id)))
    stageService.onSlideSwitch(() => this.dropFinished())
    stageService.onReset(() => this.dropLeft())
  }

  init(container: HTMLElement) {
    this.container = container
  }

  add(
    id: string,
    media: HTMLElement,
    slideId = this.stageService.getCurrSlideId(),
    needUnmount: boolean | (() => void) = false,
    haveModel = true,
  ) {
    if (this.configService.isEditMode()) return
    // The stage makes a new layer each time it mounts.
    this.container = this.stageService.getCrossSlideRef() ?? this.container
    if (!this.container) {
      const logger = orvuDepsContainer.get(ILogService).getLogger(LoggerName.STAGE)
      logger.error(`The stage is not shown, so ${id} can't go on across slides`)
      return
    }
    if (this.crossSlideElements.has(id)) return
    this.container.append(media)
    this.crossSlideElements.set(id, { media, id, slideId, needUnmount, haveModel })
  }

  get(id: string) {
    return this.crossSlideElements.get(id)?.media
  }

  remove(id: string) {
    const entry = this.crossSlideElements.get(id)
    if (!entry) return
    const { media, needUnmount } = entry
    if (typeof needUnmount === 'function') needUnmount()
    else if (needUnmount) unmountComponentAtNode(media)
    media.remove()
    this.crossSlideElements.delete(id)
  }

  stopPlay() {
    for (const { media } of this.crossSlideElements.values()) {
      if (!isMedia(media)) continue
      media.pause()
      media.currentTime = 0
    }
  }

  /** A stage that was put aside leaves media behind that no page holds, and that would play for ever. */
  private dropLeft() {
    const slideIds = this.stageService.getSlideIds()
    for (const { id, media, slideId } of this.crossSlideElements.values()) {
      if (media.isConnected && slideIds.includes(slideId)) continue
      if (isMedia(media)) media.pause()
      this.remove(id)
    }
  }

  /** An element plays from its own slide up to the one that its behaviour names. */
  private dropFinished() {
    const current = this.stageService.getCurrSlideIndex()
    const slideIds = this.stageService.getSlideIds()
    for (const { id, slideId, haveModel } of this.crossSlideElements.values()) {
      if (!haveModel || !this.modelService.isModelExist(id)) continue
      const lastSlide = this.modelService.getModelSync(id)?.ctrlElement.getElementBehavior()?.stopPlayPageNumber ?? 0
      const own = slideIds.indexOf(slideId)
      if (own === -1 || lastSlide === 0) continue
      if (current > lastSlide - 1 || current < own) this.remove(id)
    }
  }
}
