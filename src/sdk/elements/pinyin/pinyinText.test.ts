/*
 * Checks how tone numbers become marks and back, and which words count as syllables.
 */
import { expect, test } from 'vitest'
import { applyToneNumber, isSyllable, toNumbered } from './pinyinText'

// "m1" has no vowel to bear a mark, and there is no fifth tone.
for (const [numbered, marked] of [
  ['ma1', 'mā'],
  ['hao3', 'hǎo'],
  ['gei3', 'gěi'],
  ['xiong2', 'xióng'],
  ['liu2', 'liú'],
  ['gui4', 'guì'],
  ['lüe4', 'lüè'],
  ['lv3', 'lǚ'],
  ['lv0', 'lü'],
  ['ma', 'ma'],
  ['m1', undefined],
  ['ma5', undefined],
] as const)
  test(`the tone mark of ${numbered} stands on the right vowel`, () => expect(applyToneNumber(numbered)).toBe(marked))

test('a marked syllable tells its tone', () => {
  expect(['lǚ', 'guì', 'b'].map(toNumbered)).toEqual(['lü3', 'gui4', 'b'])
})

// A syllable needs a final, so the empty text and "b" fall out.
test('syllables are told from single initials and other words', () => {
  const words = ['zhuang', 'lüè', 'ér', 'a', '', 'b', 'ng', 'word', 'ma ma']
  expect(words.filter(isSyllable)).toEqual(['zhuang', 'lüè', 'ér', 'a'])
})
