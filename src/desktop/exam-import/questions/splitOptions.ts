import { halfWidth } from './halfWidth'

export interface SplitOptions {
  /** What stands before the first option. */
  before: string
  options: { option: string; optionBody: string }[]
  /** Another place could begin an option too, or one of these could be part of a text. */
  isUnsure: boolean
}

export const letterAt = (index: number) => String.fromCharCode(65 + index)

const isBetween = (text: string, from: number, to: number) => /^[A-Za-z]\.?$/.test(text.slice(Math.max(0, from), to))

/**
 * The options in a line such as "A. x  B. y", where `next` is the letter due. An option ends where the one with the
 * following letter begins, so its text may hold others: "A. DNA  B. U.S.A.". Nothing for a line without options.
 */
export function splitOptions(line: string, next: string): SplitOptions | undefined {
  const text = halfWidth(line)
  const labels: { letter: string; index: number }[] = []
  let due = next
  let isUnsure = false
  for (const { 0: label, index } of text.matchAll(/[A-Z]\./g)) {
    const letter = label[0]
    const isAbbreviation = isBetween(text, index - 2, index) || /^[A-Z]\./.test(text.slice(index + 2))
    const followsWord = /[A-Za-z]/.test(text[index - 1] ?? '')
    if (index === 0 || (letter === due && !isAbbreviation && !followsWord)) {
      labels.push({ letter, index })
      due = letterAt(letter.charCodeAt(0) - 64)
    } else if (letter === due || !isAbbreviation) isUnsure = true
  }
  const [first] = labels
  // A single "A." within a sentence is no option yet.
  if (!first || (first.index > 0 && labels.length === 1)) return undefined
  const options = labels.map(({ letter, index }, at) => ({
    option: letter,
    optionBody: line.slice(index + 2, labels[at + 1]?.index).trim(),
  }))
  return { before: line.slice(0, first.index).trim(), options, isUnsure }
}
