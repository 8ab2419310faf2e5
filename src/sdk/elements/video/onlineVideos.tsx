import { message as toast } from 'antd'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IComponentService } from '../../kernel/ids/IComponentService'
import { II18ner } from '../../kernel/ids/II18ner'
import { ILogService } from '../../kernel/ids/ILogService'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../kernel/monitor/mervikReporter'
import { openIframeModal } from '../../ui/tool-window/openIframeModal'
import { readMessage } from '../../ui/tool-window/toolPageMessages'
import { toolPageUrl } from '../../ui/tool-window/toolPageUrl'
import { insertElements } from '../../editing/slide/insertElements'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { FontIcon } from '../../icons/FontIcon'

const title = () => orvuDepsContainer.get(II18ner).formatMessage('video:video')

interface OnlineVideo {
  url: string
  name: string
}

/** In the middle of a slide of the usual size. */
const onlineVideoFields = ({ url, name }: OnlineVideo) => ({
  x: 331.5,
  y: 186,
  width: 617,
  height: 348,
  source: url,
  name,
  extension: '.mp4',
  isOnline: true,
})

/** What the page wants to have inserted: a type of element, and what its creator reads. */
function requestedElement(data: unknown): [type: string, fields: SaveRecord] | undefined {
  const message = readMessage(data)
  if (message?.InsertVideo) return ['Video', onlineVideoFields(message.InsertVideo as OnlineVideo)]
  if (message?.name !== 'InsertElementByJson' || !Array.isArray(message.params)) return undefined
  const [type, fields] = message.params
  return [type, readMessage(fields) ?? {}]
}

/** Answers whether there is a new element. Many types can't be made. */
async function insertElement(type: string, fields: SaveRecord): Promise<boolean> {
  const { creator } = await orvuDepsContainer.get(IComponentService).getComponent(type)
  if (!creator) return false
  const record = await creator(fields)
  insertElements(record)
  return true
}

/** Shows the list of videos on the web. What the teacher picks there comes onto the slide. */
function openOnlineVideos(hidePopup?: () => void) {
  mervikReporter.report('Display_Element_SubTool_OnlineVideo')
  const { closeModal } = openIframeModal({
    velloraxUrl: toolPageUrl('/extend/videoList?view=lecture&bs=false'),
    title: title(),
    iconUrl: 'orvu_images_third-tool_ic_iframe_video',
    wrapperId: 'orvu__video-dialog',
    beforeRender: hidePopup,
    onMessage: { isRaw: true, getMessageData: insert },
  })

  async function insert(data: unknown) {
    const element = requestedElement(data)
    try {
      if (element && (await insertElement(...element))) closeModal()
    } catch (error) {
      // The window stays open, so the teacher can pick another one.
      orvuDepsContainer.get(ILogService).error('The video page asked for an element that could not be made.', error)
      void toast.error('视频插入失败，请稍后重试')
    }
  }
}

export const onlineVideoStageTool: StageToolSlotItem = {
  id: 'Video',
  title,
  icon: <FontIcon name="tool-lessionvideo-32" />,
  isNeedToAuth: true,
  onClick: (context) => openOnlineVideos(() => context?.setVisibility(false)),
}
