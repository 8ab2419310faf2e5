import { chunk } from 'lodash-es'
import { clausesOf, insertRows, MAX_ROWS } from './writtenText'

/** The original while it is written. A row of verse has two halves, any other row one text. */
export type PoemRows = readonly (readonly string[])[]

const FIRST_ROWS = 3

const emptyRow = (isVerse: boolean) => (isVerse ? ['', ''] : [''])

export const startRows = (isVerse: boolean): PoemRows => Array.from({ length: FIRST_ROWS }, () => emptyRow(isVerse))

export const writePart = (rows: PoemRows, row: number, part: number, text: string): PoemRows =>
  rows.with(row, rows[row].with(part, text))

export const addRow = (rows: PoemRows): PoemRows =>
  rows.length < MAX_ROWS ? [...rows, emptyRow(rows[0].length === 2)] : rows

export function removeRow(rows: PoemRows, index: number): PoemRows {
  const others = rows.toSpliced(index, 1)
  const [{ length }] = rows
  return length === 1 && others.length < FIRST_ROWS ? [...others, emptyRow(false)] : others
}

/** Puts a row's text behind the one above. */
export const joinWithRowAbove = (rows: PoemRows, index: number): PoemRows =>
  removeRow(writePart(rows, index - 1, 0, rows[index - 1][0] + rows[index][0]), index)

/** Spreads a poem that was written or pasted into some of its rows over all of them, two clauses a row. */
export function spreadVerse(rows: PoemRows): PoemRows {
  const verses = chunk(clausesOf(rows.flat().join('')), 2).map(([first, second = '']) => [first, second])
  const rest = rows.slice(verses.length).map(() => emptyRow(true))
  return addRow([...verses, ...rest].slice(0, MAX_ROWS))
}

export const pasteProse = (rows: PoemRows, index: number, lines: string[]): PoemRows =>
  insertRows(
    rows,
    index,
    !rows[index][0],
    lines.map((line) => [line]),
  )

/** Without the rows that have nothing in them: each line has its translation beside it. */
export const poemLines = (rows: PoemRows) => rows.map((parts) => parts.join('')).filter(Boolean)
