import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IEditAnimation, type EditAnimation } from './animation/EditAnimation'
import { IEditElement, type V2EditElementAdapter } from './V2EditElementAdapter'
import { IEditSlide, type V2EditSlideAdapter } from './V2EditSlideAdapter'
import { IEditStage, type V2EditStageAdapter } from './V2EditStageAdapter'
import { IEditThumbnailAdaptor, type V2EditThumbnailAdapter } from './V2EditThumbnailAdapter'

export const IOrvuV2Editor: ServiceId<V2EditorAdapter> = Symbol('IOrvuV2Editor')

/** What hosts use while a courseware is edited. */
@injectable()
export class V2EditorAdapter {
  constructor(
    @inject(IEditStage) readonly stage: V2EditStageAdapter,
    @inject(IEditElement) readonly element: V2EditElementAdapter,
    @inject(IEditThumbnailAdaptor) readonly thumbnail: V2EditThumbnailAdapter,
    @inject(IEditAnimation) readonly animation: EditAnimation,
    @inject(IEditSlide) readonly slide: V2EditSlideAdapter,
  ) {}
}
