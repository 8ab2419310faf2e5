export interface FormulaKey {
  /** LaTeX of what is written on the key. */
  face: string
  /** What it writes. The cursor goes to the first hole, "#?". */
  latex: string
  isNumber?: boolean
}

const number = (digit: string): FormulaKey => ({ face: digit, latex: digit, isNumber: true })
const sign = (latex: string): FormulaKey => ({ face: latex, latex })
const call = (name: string): FormulaKey => ({ face: `\\${name}`, latex: `\\${name}\\left(#?\\right)` })

const log = { face: '\\log', latex: '\\log_{#?}\\left(#?\\right)' }
const power = { face: '\\square^{x}', latex: '^{x}' }
const fraction = { face: '\\frac{\\square}{\\square}', latex: '\\frac{#?}{#?}' }
const root = { face: '\\sqrt{\\square}', latex: '\\sqrt{#?}' }
const superscript = { face: '\\square^{\\square}', latex: '^{#?}' }
const absoluteValue = { face: '|\\square|', latex: '\\left|#?\\right|' }

/** Eight places a row, of which "0" takes two. */
export const formulaKeyboardKeys: FormulaKey[] = [
  [number('7'), number('8'), number('9'), sign('+'), call('sin'), call('cos'), call('tan'), sign('x')],
  [number('4'), number('5'), number('6'), sign('-'), sign('e'), sign('\\pi'), log, call('ln')],
  [number('1'), number('2'), number('3'), sign('\\times'), power, fraction, root, superscript],
  [number('0'), sign('.'), sign('\\div'), absoluteValue, sign('('), sign(')')],
].flat()

export const formulaKeyboardCommandKeys = [
  { icon: 'ic_keyboard_back', command: 'deleteBackward', text: '退格', color: '#D94C4C' },
  { icon: 'ic_keyboard_enter', command: 'confirm', text: '确定', color: '#2CBA5B' },
  { icon: 'ic_keyboard_left', command: 'moveToPreviousChar', text: '左移', color: '#999999' },
  { icon: 'ic_keyboard_right', command: 'moveToNextChar', text: '右移', color: '#999999' },
] as const
export type KeyboardCommand = (typeof formulaKeyboardCommandKeys)[number]['command']
