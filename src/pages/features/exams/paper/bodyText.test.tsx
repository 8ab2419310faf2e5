/*
 * Checks that giving an HTML body another text keeps its markup. The texts of a row are applied in
 * turn, each to the result of the one before, and the last result is compared.
 */
import { expect, test } from 'vitest'
import { replaceBodyText } from './bodyText'

for (const [what, body, texts, edited] of [
  ['pictures', '图一<img src="1">和图二<img src="2">', ['图1和图二', '图1和图2'], '图1<img src="1">和图2<img src="2">'],
  ['a bold part', '<p>选<b>正确</b>的</p>', ['选错误的'], '<p>选<b>错误</b>的</p>'],
  ['the words before a picture', '<p>看<img src="1"></p>', ['看图'], '<p>看图<img src="1"></p>'],
  ['a picture without words', '<img src="1">', ['图'], '图<img src="1">'],
  ['what reads the same in HTML', 'a', ['a < b & c'], 'a < b & c'],
] as const) {
  test(`an edited text keeps ${what}`, () => {
    expect(texts.reduce<string>(replaceBodyText, body)).toBe(edited)
  })
}
