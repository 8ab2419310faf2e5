import type { AudioModel } from '../../elements/audio/AudioModel'
import type { VideoModel } from '../../elements/video/VideoModel'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ILogService } from '../../kernel/ids/ILogService'
import { probeAudio, probeVideo } from '../../kernel/media/mediaFileInfo'
import { uuid } from '../../kernel/utils/uuid'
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

  /** A video keeps its width. When the file can't be taken, the element stays as it is. */
  async replace(elementId: string, file: File) {
    const { modelService, slideService, historyService } = serviceAccessor
    try {
      const { data, ctrlElement } = modelService.getModelSync<AudioModel | VideoModel>(elementId)!
      const slideId = slideService.getElementSlideId(elementId)
      const type = ctrlElement.getElementType()
      const { source, duration, aspectRatio } = await this.getMediaMetaData(file, type)
      const old = data.toSaveInfo()
      const look =
        type === 'Audio'
          ? { expanded: (data as AudioModel['data']).get('expanded') }
          : { height: old.width * aspectRatio || old.height }
      const record = { ...old, id: uuid(), mediaName: file.name, playPoints: [], duration, source, ...look }
      historyService.doWithRecordAction(() => {
        slideService.deleteElements([elementId], slideId)
        slideService.addElements([record], slideId)
      })
    } catch (error) {
      orvuDepsContainer.get(ILogService).error(`The file of the element ${elementId} was not replaced.`, error)
    }
  }
}
