import { webAddress } from '@shared/judgeAddress'
import { onlineActivityCreator } from '../../elements/online-activity/onlineActivityCreator'
import { questionCardStageTool } from '../../elements/question-card/bank/questionCardStageTool'
import { onlineVideoStageTool } from '../../elements/video/onlineVideos'
import { webPresentationCard2Creator } from '../../elements/web-presentation-card/webPresentationCard2Creator'
import { askFor } from './InsertByAddress'
import { insertElement } from './insertElement'
import type { Tools } from './Tools'

const CARD = { width: 300, height: 240 }

/** Pages of the web bring no picture along, so the card shows their name. */
function pictureOf(title: string): string {
  const canvas = Object.assign(document.createElement('canvas'), CARD)
  const context = canvas.getContext('2d')!
  context.fillStyle = '#e8f1ff'
  context.fillRect(0, 0, CARD.width, CARD.height)
  context.fillStyle = '#1764e0'
  context.font = '28px sans-serif'
  context.textAlign = 'center'
  context.fillText(title, CARD.width / 2, CARD.height / 2, CARD.width - 40)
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
          thumbnailUrl: pictureOf(title),
          layoutSize: CARD,
        }),
      )
      return undefined
    },
  })

const insertOnlineActivity = () =>
  askFor({
    title: '在线活动',
    fields: { 名称: '哪一个是水果？', 活动编号: 'fruits' },
    insert([name, id]) {
      if (!name || !id) return '请填写名称和活动编号。'
      void insertElement(onlineActivityCreator({ id, name, key: 'choice' }))
      return undefined
    },
  })

export const resourceTools: Tools = {
  题库: () => questionCardStageTool.onClick!(),
  教学视频: () => onlineVideoStageTool.onClick!(),
  网页应用: insertPage,
  在线活动: insertOnlineActivity,
}
