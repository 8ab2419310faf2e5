import { get } from 'lodash-es'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { notImplemented } from './notImplemented'
import { IAnimation, type V2AnimationAdapter } from './V2AnimationAdapter'
import { V2EventAdapter, type HostCallback } from './V2EventAdapter'
import { IOrvuV2Editor, type V2EditorAdapter } from './V2EditorAdapter'
import { IPlayElement, type V2PlayElementAdapter } from './V2ElementCommonAdapter'
import { IPlaySlide, type V2PlaySlideAdapter } from './V2PlaySlideAdapter'
import { IStage, type V2StageAdapter } from './V2StageAdapter'

export const IOrvuV2SDK: ServiceId<OrvuV2SdkAdapter> = Symbol('IOrvuV2SDK')

/** The root of the interface that older hosts call. */
@injectable()
export class OrvuV2SdkAdapter {
  private eventAdapter = new V2EventAdapter()

  getSupportFont = notImplemented
  getFontFamilyAliasList = notImplemented
  destroy = notImplemented
  sendAction = notImplemented

  constructor(
    @inject(IOrvuV2Editor) readonly editor: V2EditorAdapter,
    @inject(IStage) readonly stage: V2StageAdapter,
    @inject(IPlaySlide) readonly slide: V2PlaySlideAdapter,
    @inject(IAnimation) readonly animation: V2AnimationAdapter,
    @inject(IPlayElement) readonly element: V2PlayElementAdapter,
    @inject(IHistoryService) private historyService: IHistoryService,
  ) {}

  on(eventName: string, callback: HostCallback) {
    this.eventAdapter.on(eventName, callback)
  }

  off(eventName: string, callback: HostCallback) {
    this.eventAdapter.off(eventName, callback)
  }

  /** Everything that changes up to `endRecord` is one undo step. */
  startRecord() {
    this.historyService.startRecord()
  }

  endRecord() {
    this.historyService.endRecord()
  }

  cancelRecord() {
    this.historyService.cancelRecord()
  }
}

/** Lets a host read members by path, such as "editor.element.Topic". A path that breaks off gives nothing. */
export function withPaths<Root extends object>(root: Root): Root {
  return new Proxy(root, {
    get: (target, key) => (typeof key === 'string' ? get(target, key) : Reflect.get(target, key)),
  })
}
