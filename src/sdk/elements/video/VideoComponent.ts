import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { MediaExtApi } from '../media/MediaExtApi'
import { MediaDataOperator } from '../media/mediaRecord'
import { videoCreator } from './videoCreator'
import { VideoModel } from './VideoModel'
import { VideoPureRenderer, VideoRenderer } from './VideoRenderer'
import { VideoSaveInfoParser } from './VideoSaveInfoParser'

export const VideoComponent: ComponentDescriptor = {
  type: 'Video',
  model: VideoModel,
  renderer: VideoRenderer,
  pureRenderer: VideoPureRenderer,
  creator: videoCreator,
  saveInfoParser: [VideoSaveInfoParser],
  dataOperator: MediaDataOperator,
  extApiCreator: MediaExtApi,
  locale: {
    namespace: 'video',
    lang: {
      'zh-CN': { video: '视频', menu_export_video: '导出视频', video_insert_info: '正在插入视频，请稍候' },
      en: { video: 'Video', menu_export_video: 'Export Video', video_insert_info: 'The video is being inserted' },
    },
  },
}
