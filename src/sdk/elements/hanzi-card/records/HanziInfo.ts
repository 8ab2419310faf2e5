/** What a character looks like in the card's font. */
export interface HanziGlyph {
  /** The outline, made of closed pieces. */
  path: string
  /** How far the next character would be, in the units of the outline. */
  width?: number
}

/**
 * One cell of a card with its character. Only the first six fields are stored. The others are looked up, and missing
 * until then.
 */
export interface HanziInfo {
  _type: 'HanziInfo'
  /** Nothing in an empty cell. */
  hanzi: string
  /** The chosen reading, with its tone mark. */
  pinyin?: string
  pinyinList: string[]
  radical?: string
  /** A text when it comes from a file. */
  strokeCount?: number | string
  /** Addresses of recordings, by reading. */
  pinyinAudioList?: Record<string, string>
  pathInfo?: HanziGlyph
  /** The middle of each stroke as a path, in the order of writing and in units of their own. */
  strokeInfo?: { strokesPath: string[] }
  /** For each piece of the outline, the stroke that it belongs to. */
  order?: number[]
}

export const emptyHanziInfo: Readonly<HanziInfo> = Object.freeze({
  _type: 'HanziInfo',
  hanzi: '',
  pinyin: '',
  pinyinList: [],
  radical: '',
  strokeCount: 0,
})

/** Whether nothing more can be found out about the cell's character. */
export const isLookedUp = ({ hanzi, order }: HanziInfo) => !hanzi || order !== undefined
