import type { PictureController } from '../elements/picture/PictureController'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { ILogService, LoggerName } from '../kernel/ids/ILogService'
import { IModelService } from '../kernel/ids/IModelService'
import { ISelectionService } from '../kernel/ids/ISelectionService'

export const IEditElementPicture: ServiceId<V2EditElementPictureAdapter> = Symbol('IEditElementPicture')

/** Starts work on the picture that is the only selected element. */
@injectable()
export class V2EditElementPictureAdapter {
  constructor(
    @inject(IModelService) private modelService: IModelService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(ILogService) private logService: ILogService,
  ) {}

  crop() {
    void this.start((picture) => picture.crop())
  }

  mattingPicture() {
    void this.start((picture) => picture.mattingPicture())
  }

  /** For a new image, whose size counts from now on. `fileSize` in bytes. */
  resetDisplayRegionAndMetaData(url: string, fileSize?: number) {
    void this.start((picture) => picture.resetDisplayRegionAndMetaData(url, fileSize))
  }

  isGif(id: string): boolean {
    if (!id) return false
    const { _extraInfo } = this.modelService.getModelSync(id)!.data.getIn('source')
    return _extraInfo?.extension?.toLowerCase() === '.gif'
  }

  /** Hosts don't wait for the work, so a failure is only logged. */
  private async start(work: (picture: PictureController) => Promise<void>) {
    const [element, ...others] = this.selectionService.getSelectedElements()
    if (element?.data.get('_type') !== 'Picture' || others.length > 0) return
    try {
      await work(element.ctrlElement as unknown as PictureController)
    } catch (error) {
      this.logService
        .getLogger(LoggerName.ORVU_V2_SDK_ADAPTER)
        .warn(`The picture ${element.id} stays as it was.`, error)
    }
  }
}
