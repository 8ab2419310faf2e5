import type { HanziInfo } from '../records/HanziInfo'

/** A character of two straight strokes, with all that can be known about it. */
export const writtenTen: HanziInfo = {
  _type: 'HanziInfo',
  hanzi: '十',
  pinyin: 'shí',
  pinyinList: ['shí'],
  radical: '十',
  strokeCount: 2,
  pinyinAudioList: {},
  pathInfo: { path: 'M2 18L38 18L38 22L2 22ZM18 2L22 2L22 38L18 38Z', width: 40 },
  strokeInfo: { strokesPath: ['M50 500L950 500', 'M500 50L500 950'] },
  order: [0, 1],
}
