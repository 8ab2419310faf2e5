import { webAddress } from '@shared/judgeAddress'
import { onlineActivityCreator } from '../../elements/online-activity/onlineActivityCreator'
import { questionCardStageTool } from '../../elements/question-card/bank/questionCardStageTool'
import { onlineVideoStageTool } from '../../elements/video/onlineVideos'
import { webPresentationCard2Creator } from '../../elements/web-presentation-card/webPresentationCard2Creator'
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../../kernel/constants/slideSize'
import type { Size } from '../../kernel/base/PositionInfo'
import { askFor } from './InsertByAddress'
import { insertElement, insertSlide } from './insertElement'
import type { Tools } from './Tools'

const CARD = { width: 300, height: 240 }
const SLIDE = { width: SLIDE_WIDTH, height: SLIDE_HEIGHT }

/** Pages of the web bring no picture along, so this one shows their name. */
function pictureOf(title: string, size: Size): string {
  const { width, height } = size
  const canvas = Object.assign(document.createElement('canvas'), size)
  const context = canvas.getContext('2d')!
  context.fillStyle = '#e8f1ff'
  context.fillRect(0, 0, width, height)
  context.fillStyle = '#1764e0'
  context.font = `${Math.round(height / 9)}px sans-serif`
  context.textAlign = 'center'
  context.fillText(title, width / 2, height / 2, width - 40)
  return canvas.toDataURL()
}

const insertPage = () =>
  askFor({
    title: '网页应用',
    fields: { 名称: '斜面上的小球', 网址: `${location.origin}/embedpc3/experiments/slope` },
    insert([title, entered]) {
      const address = webAddress(entered)
      if (!title || !address) return title ? '这不是网页的地址，地址以 https:// 开头。' : '请填写名称。'
      void insertElement(
        webPresentationCard2Creator({
          title,
          buttonContent: '打开应用',
          tag: 'dravo-capsule',
          editingUrl: address,
          displayUrl: address,
          thumbnailUrl: pictureOf(title, CARD),
          layoutSize: CARD,
        }),
      )
      return undefined
    },
  })

/** An activity covers its whole slide, whose background is all that thumbnails show of it. */
async function insertActivitySlide(name: string, id: string) {
  const activity = await onlineActivityCreator({ id, name, key: 'choice' })
  const cover = { source: pictureOf(name, SLIDE), _isBackgroundAlone: true }
  await insertSlide([activity], { ...cover, size: SLIDE, keepIndependentSize: true })
}

const insertOnlineActivity = () =>
  askFor({
    title: '在线活动',
    fields: { 名称: '哪一个是水果？', 活动编号: 'fruits' },
    insert([name, id]) {
      if (!name || !id) return '请填写名称和活动编号。'
      void insertActivitySlide(name, id)
      return undefined
    },
  })

export const resourceTools: Tools = {
  题库: () => questionCardStageTool.onClick!(),
  教学视频: () => onlineVideoStageTool.onClick!(),
  网页应用: insertPage,
  在线活动: insertOnlineActivity,
}
