import type { Locale } from '../../kernel/ids/ComponentDescriptor'

export const teachingDrawingBoardCardLocale: Locale = {
  namespace: 'teachingDrawingBoardCard',
  lang: {
    en: {
      teaching_drawing_board: 'Teaching Drawing Board',
      capture: 'Screenshot',
      open_online_board: 'Open Online Sketchboard',
    },
    'zh-CN': { teaching_drawing_board: '数学画板', capture: '截图', open_online_board: '打开在线画板' },
    'zh-TW': { teaching_drawing_board: '數學畫板', capture: '截圖', open_online_board: '打開線上畫板' },
    'ja-JP': {
      teaching_drawing_board: '黒板',
      capture: 'スクリーンショット',
      open_online_board: 'オンラインスケッチボードを開く',
    },
  },
}
