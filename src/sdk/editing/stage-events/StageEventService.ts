import { Emitter } from '../../kernel/base/Emitter'
import type { Point } from '../../kernel/base/PositionInfo'
import { inject, injectable } from '../../kernel/di/container'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { IStageEventService } from '../../kernel/ids/IStageEventService'

/** Tells of double-clicks on the blank slide, and of keys before the elements and their text editors see them. */
@injectable()
export class StageEventService implements IStageEventService {
  private stageBlankDbClick = new Emitter<Point>()
  private stageCaptureKeyDown = new Emitter<KeyboardEvent>()
  onBlankDbClick = this.stageBlankDbClick.event
  onCaptureKeydown = this.stageCaptureKeyDown.event

  private enableBlankDBClick = true
  private slideContainerDom?: HTMLElement
  private eventDom?: HTMLElement

  constructor(
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(ISlideService) private slideService: ISlideService,
  ) {}

  init(eventDom: HTMLElement) {
    this.eventDom = eventDom
    eventDom.addEventListener('keydown', this.handleStageCaptureKeyDown, true)
  }

  initSlideContainer = (dom: HTMLElement | null | undefined) => {
    if (!dom) return
    this.slideContainerDom = dom
    dom.addEventListener('dblclick', this.handleStageDbClick)
  }

  /** One switch for all tools: the first that ends turns the reports on again. */
  enableBlackDBClick() {
    this.enableBlankDBClick = true
  }

  disableBlackDBClick() {
    this.enableBlankDBClick = false
  }

  dispose() {
    this.slideContainerDom?.removeEventListener('dblclick', this.handleStageDbClick)
    this.eventDom?.removeEventListener('keydown', this.handleStageCaptureKeyDown, true)
  }

  private handleStageDbClick = ({ pageX, pageY }: MouseEvent) => {
    if (!this.enableBlankDBClick) return
    // The double-click on an element has selected it by now.
    if (this.selectionService.getSelectedElementIds().length > 0) return
    this.stageBlankDbClick.fire(this.slideService.getPointInSlide({ x: pageX, y: pageY }))
  }

  private handleStageCaptureKeyDown = (event: KeyboardEvent) => this.stageCaptureKeyDown.fire(event)
}
