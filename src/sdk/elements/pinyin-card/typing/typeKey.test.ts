/*
 * Checks `typeKey` as a table of cases, each a text with its caret, the keys pressed in turn, and
 * the result.
 */
import { expect, test } from 'vitest'
import { typeKey } from './typeKey'

/** "ma|" has the caret behind the letters. */
function press(typed: string, ...keys: string[]): string {
  // The bar marks the caret and is no part of the text: "m|a" starts as "ma" with the cursor at 1.
  const start = { text: typed.replace('|', ''), cursor: typed.indexOf('|') }
  const { text, cursor } = keys.reduce(typeKey, start)
  return `${text.slice(0, cursor)}|${text.slice(cursor)}`
}

// A marked letter such as "ǎ" is a single character, so one key removes it together with its mark.
for (const [what, before, keys, after] of [
  ['letters go in at the caret, in lower case', 'm|a', ['I', 'a'], 'mia|a'],
  ['"v" writes "ü"', 'l|', ['v'], 'lü|'],
  ['digits, marks and other keys write nothing', 'ma|', ['1', ',', 'é', 'Enter', 'Process'], 'ma|'],
  ['an empty card takes no space', '|', [' '], '|'],
  ['a space begins a new word', 'ma|', [' ', 'm'], 'ma m|'],
  ['both deleting keys take the letter before the caret', 'hǎo| ma', ['Delete', 'Backspace'], 'h| ma'],
  ['there is nothing to delete before the first letter', '|ma', ['Delete'], '|ma'],
  ['spaces alone are no text', ' m| ', ['Backspace'], '|'],
  ['the caret stops at the ends', 'm|a', ['ArrowRight', 'ArrowRight', 'ArrowLeft'], 'm|a'],
] satisfies [string, string, string[], string][])
  test(what, () => expect(press(before, ...keys)).toBe(after))
