import { recordStep } from '../../editing/history/recordStep'
import type { MediaModel } from '../../elements/media/MediaModel'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ILogService } from '../../kernel/ids/ILogService'
import { probeAudio, probeVideo } from '../../kernel/media/mediaFileInfo'
import { uriAdapter } from '../../model/uriAdapter'

export const IEditMedia: ServiceId<V2EditMediaAdapter> = Symbol('IEditMedia')

/** Puts another file in the place of a sound or a video. */
@injectable()
export class V2EditMediaAdapter {
  /** The duration in seconds, and the height for each pixel of width. */
  async getMediaMetaData(file: File, type: string) {
    const source = await uriAdapter.createUriByFile(file)
    if (type === 'Audio') return { source, ...(await probeAudio(source.url)), aspectRatio: 1 }
    const { width, height, duration } = await probeVideo(source.url)
    return { source, duration, aspectRatio: height / width }
  }

  /** The element keeps its layer and its effects, a video its width. When the file can't be taken, nothing changes. */
  async replace(elementId: string, file: File) {
    try {
      const { data, ctrlElement } = serviceAccessor.modelService.getModelSync<MediaModel>(elementId)!
      const type = ctrlElement.getElementType()
      const { source, duration, aspectRatio } = await this.getMediaMetaData(file, type)
      const { width, height } = data.getSome(['width', 'height'])
      const look = type === 'Audio' ? {} : { height: width * aspectRatio || height, poster: undefined }
      recordStep(() =>
        data.merge(
          { mediaName: file.name, playPoints: [], duration, source, ...look },
          { UNSAFE_ATTR_REVERSIBLE: true },
        ),
      )
    } catch (error) {
      orvuDepsContainer.get(ILogService).error(`The file of the element ${elementId} was not replaced.`, error)
    }
  }
}
