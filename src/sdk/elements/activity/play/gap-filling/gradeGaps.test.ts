/*
 * Grades short lists of letters in place of items, one test for each row of the table. Equality of
 * strings stands for equal answers.
 */
import { expect, test } from 'vitest'
import { gradeGaps } from './gradeGaps'

const isSame = (one: string, other?: string) => one === other

for (const [what, answers, filled, expected] of [
  ['each gap has its own answer', ['a', 'b'], ['a', 'a'], [true, false]],
  ['tied gaps take their answers in any order', ['a1', 'b1', 'c'], ['b', 'a', 'c'], [true, true, true]],
  ['a tied answer counts once', ['a1', 'b1'], ['a', 'a'], [true, false]],
  ['answers of another tie don’t count', ['a1', 'b2'], ['b', 'a'], [false, false]],
  ['an empty gap is wrong', ['a', 'b1'], [undefined, undefined], [false, false]],
] as const)
  test(what, () => {
    // The first character is the material, the second its tie: "a1" is "a" in tie 1, while "c" has
    // none.
    const gaps = answers.map(([material, tie]) => ({ material, tieNumber: tie ? Number(tie) : undefined }))
    expect(gradeGaps<string>(gaps, filled, isSame)).toEqual(expected)
  })
