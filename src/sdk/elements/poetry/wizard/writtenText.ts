import { stripEmoji } from '../records/poemText'

export const MAX_ROWS = 50

/** Latin letters, digits and signs, and all else that no Chinese text has. */
// oxlint-disable-next-line no-control-regex
const notChinese = /[\u0000-\u0009\u000b\u000c\u000e-\u00ff]/g

export const onlyChinese = (text: string) => stripEmoji(text).replaceAll(notChinese, '')

/** Lines with something in them. */
export const linesOf = (text: string) =>
  text
    .split(/[\r\n]+/)
    .map(onlyChinese)
    .filter(Boolean)

/** Signs that end a clause, with the quotation marks that may close behind them. */
const endOfClause = /[，。？！；：、…—][”’」』）》]*$|[”’」』）》]$/

/** A text clause by clause. */
export const clausesOf = (text: string): string[] => text.match(/[^，。？！；]+[，。？！；]*[”’」』]*/g) ?? []

/** Closes a text that was left open. */
export const punctuate = (text: string, mark: '，' | '。') => (text && !endOfClause.test(text) ? text + mark : text)

/** Lines that were pasted into a row take its place when it is empty, and follow it otherwise. */
export function insertRows<Row>(rows: readonly Row[], index: number, isEmpty: boolean, pasted: readonly Row[]): Row[] {
  return rows.toSpliced(isEmpty ? index : index + 1, isEmpty ? 1 : 0, ...pasted).slice(0, MAX_ROWS)
}
