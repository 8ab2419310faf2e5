import { expect, test } from 'vitest'
import { rankExamResults } from './rankExamResults'

test('students are ranked one after the other, and those without a score come last', () => {
  const scores = { 甲: 80, 乙: -1, 丙: 95, 丁: 80 }
  const results = Object.entries(scores).map(([studentUid, correctScore]) => ({
    studentInfo: { studentUid },
    studentExamInfo: { correctScore },
  }))
  expect(rankExamResults(results).map(({ uid, sort }) => [uid, sort])).toEqual([
    ['丙', 1],
    ['甲', 2],
    ['丁', 3],
    ['乙', undefined],
  ])
})
