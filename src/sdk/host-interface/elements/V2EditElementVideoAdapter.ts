import { message as toast } from 'antd'
import { defaults } from 'lodash-es'
import type { Rect } from '../../kernel/base/PositionInfo'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { II18ner } from '../../kernel/ids/II18ner'
import { ILogService } from '../../kernel/ids/ILogService'
import { openIframeModal } from '../../ui/tool-window/openIframeModal'
import { readMessage } from '../../ui/tool-window/toolPageMessages'
import { toolPageUrl } from '../../ui/tool-window/toolPageUrl'
import { addElement } from './addElement'
import { baseNameOf, fetchSharedFile } from './fetchSharedFile'

export const IEditElementVideo: ServiceId<V2EditElementVideoAdapter> = Symbol('IEditElementVideo')

interface WebVideo {
  name: string
  url: string
}

const usualPlace: Rect = { x: 0, y: 0, width: 617, height: 348 }

/** Videos, and other material, that the user finds on a page of the web. */
@injectable()
export class V2EditElementVideoAdapter {
  /** What the page hands over goes to the slide on which the user opened it. */
  private curSlideId?: string

  open(place?: Partial<Rect>) {
    this.curSlideId = serviceAccessor.stageService.getCurrSlideId()
    const texts = orvuDepsContainer.get(II18ner)
    const { closeModal } = openIframeModal({
      ...this.getVelloraxUrl(),
      title: texts.formatMessage('video:video'),
      iconUrl: 'orvu_images_third-tool_ic_iframe_video',
      wrapperId: 'orvu_video_id',
      onMessage: { isRaw: true, getMessageData: (data) => void receive(data) },
    })

    const receive = async (data: unknown) => {
      const message = readMessage(data)
      try {
        if (message?.name === 'InsertElementByJson' && Array.isArray(message.params)) {
          const [type, options] = message.params
          closeModal()
          await this.addWebPresentationCard(type, readMessage(options))
        } else if (message?.InsertVideo) {
          toast.config({ top: 110, duration: 3, maxCount: 2 })
          void toast.info(texts.formatMessage('video:video_insert_info'))
          closeModal()
          await this.add(message.InsertVideo as WebVideo, place)
        }
      } catch (error) {
        orvuDepsContainer.get(ILogService).error('What the video page handed over could not be inserted.', error)
        void toast.error('视频插入失败，请稍后重试')
      }
    }
  }

  /** A page that was loaded safely may only fetch safely. */
  formatUrl(url: string): string {
    return location.protocol === 'https:' ? url.replace(/^http:/i, 'https:') : url
  }

  /** The page names the type. */
  addWebPresentationCard(type: string, options?: object) {
    return addElement(type, options, this.curSlideId)
  }

  async add({ name, url }: WebVideo, place?: Partial<Rect>) {
    const address = this.formatUrl(url)
    const source = await fetchSharedFile(`${name}_${baseNameOf(address)}`, address, '.mp4')
    const fields = { ...defaults({}, place, usualPlace), source, name, extension: '.mp4' }
    await addElement('Video', fields, this.curSlideId)
  }

  getVelloraxUrl() {
    return { velloraxUrl: toolPageUrl('/extend/videoList?preview=0') }
  }
}
