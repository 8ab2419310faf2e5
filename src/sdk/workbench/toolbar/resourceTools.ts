import { questionCardStageTool } from '../../elements/question-card/bank/questionCardStageTool'
import { onlineVideoStageTool } from '../../elements/video/onlineVideos'
import { webPresentationCard2Creator } from '../../elements/web-presentation-card/webPresentationCard2Creator'
import { insertElement } from './insertElement'
import type { Tools } from './Tools'

export const resourceTools: Tools = {
  题库: () => questionCardStageTool.onClick!(),
  教学视频: () => onlineVideoStageTool.onClick!(),
  网页应用: () =>
    void insertElement(
      webPresentationCard2Creator({
        title: '斜面上的小球',
        buttonContent: '打开应用',
        tag: 'dravo-capsule',
        editingUrl: `${location.origin}/embedpc3/experiments/slope`,
        displayUrl: `${location.origin}/embedpc3/experiments/slope`,
        thumbnailUrl: `${location.origin}/embedpc3/pictures/slope`,
        layoutSize: { width: 300, height: 240 },
      }),
    ),
}
