import { expect, test } from 'vitest'
import { InteractionStatus } from '@pages/classroom'
import type { InteractionInfo } from './createInteractionState'
import { getInteractionResults } from './getInteractionResults'

/** Students by name, each with an answer and the seconds it took; "" hasn't answered. */
function interaction(answer: string, given: Record<string, [string, number]>): InteractionInfo {
  const names = Object.keys(given)
  const answered = names.filter((name) => given[name][0])
  return {
    status: InteractionStatus.end,
    uid: 'i-1',
    options: ['A', 'B', 'C'],
    answer: [...answer],
    students: answered.map((name) => ({
      uid: name,
      studentName: name,
      answer: [...given[name][0]],
      duration: given[name][1] * 1000,
    })),
    totalStudents: names.map((name) => ({ uid: name, studentName: name, teachingDeviceUid: `dev-${name}` })),
    totalStudentNum: names.length,
  }
}

test('only exactly the right options count, and the fastest of the right comes first', () => {
  const { rows, bars, answer } = getInteractionResults(
    interaction('CA', { 一: ['A', 1], 二: ['AC', 5], 三: ['CA', 3], 四: ['ABC', 2], 五: ['', 0] }),
  )
  expect(rows.map(({ studentName }) => studentName)).toEqual(['三', '二', '一', '四'])
  expect(rows[3].letters.map(({ isRight }) => isRight)).toEqual([true, false, true])
  expect(bars.map(({ label, names, isRight }) => [label, names.join(''), isRight])).toEqual([
    ['A', '一二三四', true],
    ['B', '四', false],
    ['C', '二三四', true],
    ['未作答', '五', false],
  ])
  expect(answer).toBe('AC')
})

for (const [given, precision, averageTime] of [
  [{ 一: ['A', 6], 二: ['A', 8], 三: ['', 0], 四: ['', 0] }, '50', '3.50'],
  [{ 一: ['A', 3], 二: ['B', 6], 三: ['', 0] }, '33.33', '3'],
] as [Record<string, [string, number]>, string, string][]) {
  test(`the averages are over all who have the card: ${precision}%, ${averageTime} s`, () => {
    expect(getInteractionResults(interaction('A', given))).toMatchObject({ precision, averageTime })
  })
}
