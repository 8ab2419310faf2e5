export const DRAW_COLOR = '#4BA2F9'
export const KEY_POINT_FILL = '#FFF'

/** DOM id of the marker at the ends of drawn lines. */
export const ARROW_MARKER_ID = 'bezier_painter_arrow'

/** How far beside a drawn path, in pixels, a press still hits it. */
export const PATH_HIT_MARGIN = 5

export const drawLayerTexts = {
  namespace: 'drawLayer',
  lang: {
    en: { deleteKeyPoint: 'Delete' },
    'zh-CN': { deleteKeyPoint: '删除' },
    'zh-TW': { deleteKeyPoint: '刪除' },
    'ja-JP': { deleteKeyPoint: '消去' },
  },
}
