/** Keys that change the keyboard itself. Their records carry no text. */
export const SHIFT_KEY_CODE = -1
export const PUNCTUATION_KEY_CODE = -2
export const DELETE_KEY_CODE = 8
export const ENTER_KEY_CODE = 108

/** What the owner of a keyboard hears of each key. */
export interface KeyboardClick {
  /** What the key writes; "Backspace" for the delete key. */
  key: string
  keyCode: number
}

export interface KeyboardKey {
  /** What it writes, or the empty text. */
  text: string
  keyCode: number
  /** A sign of the icon font, or the name of a text, in place of what it writes. */
  icon?: string
  label?: string
  width?: number
  fontSize?: number
}

/** The key codes of letters are those of the capitals. */
const letters = (row: string): KeyboardKey[] => [...row].map((text) => ({ text, keyCode: text.charCodeAt(0) }))

export const keyRows: KeyboardKey[][] = [
  letters('QWERTYUIOP'),
  [...letters('ASDFGHJKL'), { text: 'Backspace', keyCode: DELETE_KEY_CODE, icon: 'tool_ic_spell_delete' }],
  [
    { text: '', keyCode: SHIFT_KEY_CODE, label: 'shift', width: 81, fontSize: 16 },
    ...letters('ZXCVBNM'),
    { text: '', keyCode: PUNCTUATION_KEY_CODE, label: 'punctuation', width: 81, fontSize: 16 },
  ],
  [{ text: ' ', keyCode: 32, label: 'space', width: 592, fontSize: 16 }],
]

export const enterKey: KeyboardKey = {
  text: '',
  keyCode: ENTER_KEY_CODE,
  icon: 'tool_ic_english_enter',
  width: 81,
  fontSize: 50,
}

export type PunctuationType = 'cn' | 'en'

export interface PunctuationKey extends Record<PunctuationType, string> {
  keyCode: number
  fontSize?: number
}

export const punctuationKeys: PunctuationKey[] = [
  { en: ',', cn: '，', keyCode: 188 },
  { en: '.', cn: '。', keyCode: 190 },
  { en: '?', cn: '？', keyCode: 191, fontSize: 18 },
  { en: '!', cn: '！', keyCode: 49, fontSize: 18 },
  { en: "'", cn: '’', keyCode: 222 },
  { en: '"', cn: '”', keyCode: 222 },
  { en: '`', cn: '·', keyCode: 192 },
  { en: ';', cn: '；', keyCode: 186 },
  { en: ':', cn: '：', keyCode: 186 },
  { en: '...', cn: '。。。', keyCode: 50, fontSize: 16 },
  { en: '&', cn: '&', keyCode: 55, fontSize: 16 },
  { en: '%', cn: '%', keyCode: 53, fontSize: 16 },
]
