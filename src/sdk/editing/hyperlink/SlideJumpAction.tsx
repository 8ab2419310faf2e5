import { orvuDepsContainer } from '../../kernel/di/container'
import type { HyperlinkAction } from '../../kernel/ids/IHyperlinkService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { SLIDE_JUMP_PREFIX } from './storedHyperlink'

export interface SlideJumpParams {
  slideId: string
  /** The id is that of the slide's model; otherwise it is the stored one. */
  isOrvuSlideId?: boolean
}

export class SlideJumpAction implements HyperlinkAction {
  /** Model id of the target; empty when there is no such slide. */
  private orvuSlideId: string

  constructor(private params: SlideJumpParams) {
    this.orvuSlideId = this.tryGetOrvuSlideId()
  }

  private tryGetOrvuSlideId(): string {
    const { slideId, isOrvuSlideId } = this.params
    if (isOrvuSlideId && this.isOrvuSlideIdExist(slideId)) return slideId
    try {
      const modelId = orvuDepsContainer.get(IStageService).getSlideIdBySaveInfoId(slideId)
      return this.isOrvuSlideIdExist(modelId) ? modelId : ''
    } catch {
      // It was deleted, before the courseware was opened or since.
      return ''
    }
  }

  private isOrvuSlideIdExist(slideId: string) {
    return orvuDepsContainer.get(IStageService).getSlideIds().includes(slideId)
  }

  /** A link whose slide is gone keeps its target: undo may bring the slide back. */
  retrieveUrlForSaveInfo() {
    const slideId = this.isOrvuSlideIdExist(this.orvuSlideId)
      ? orvuDepsContainer.get(ISlideService).getSlideIdInSaveInfo(this.orvuSlideId)
      : this.params.slideId
    return SLIDE_JUMP_PREFIX + slideId
  }

  async execute() {
    if (!this.isOrvuSlideIdExist(this.orvuSlideId)) throw new Error('链接失效，链接的页面已被删除')
    orvuDepsContainer.get(IStageService).jumpSlideById(this.orvuSlideId)
  }

  retrieveTooltip() {
    if (!this.isOrvuSlideIdExist(this.orvuSlideId)) return <div>跳转的页面已丢失，请重新设置</div>
    const index = orvuDepsContainer.get(IStageService).indexOfSlide(this.orvuSlideId)
    return (
      <>
        <div>授课模式下，单击本元素触发：</div>
        <div>前往页面 {index + 1}</div>
      </>
    )
  }

  transformActionQueryParamsToOrvuRuntime() {
    return { slideId: this.orvuSlideId }
  }
}
