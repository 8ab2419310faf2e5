import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { ICommandService } from '../kernel/ids/ICommandService'
import { ISlideService } from '../kernel/ids/ISlideService'

export const IElementCommon: ServiceId<V2ElementCommonAdapter> = Symbol('IElementCommon')
export const IPlayElement: ServiceId<V2PlayElementAdapter> = Symbol('IPlayElement')

/** Moves elements of the current slide in front of others and behind them. */
@injectable()
export class V2ElementCommonAdapter {
  constructor(
    @inject(ISlideService) private slideService: ISlideService,
    @inject(ICommandService) private commandService: ICommandService,
  ) {}

  toTop(elemIds: string[]) {
    this.commandService.executeCommand('elementToTop', { elemIds })
  }

  toBottom(elemIds: string[]) {
    this.commandService.executeCommand('elementToBottom', { elemIds })
  }

  /** All elements go where the first one is to go. */
  changeLayer(positions: Record<string, number>) {
    const ids = Object.keys(positions)
    if (ids.length > 0) this.slideService.changeElementOrder(ids, positions[ids[0]])
  }
}

@injectable()
export class V2PlayElementAdapter {
  constructor(@inject(IElementCommon) readonly common: V2ElementCommonAdapter) {}
}
