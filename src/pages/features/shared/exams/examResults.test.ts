import { expect, test } from 'vitest'
import { toOptionTextAnswers } from './examAnswers'
import { rankExamResults } from './rankExamResults'

const optionDtos = [
  { optionUid: 'a', option: '北京' },
  { optionUid: 'b', option: '上海' },
]

for (const [correctAnswer, texts] of [
  ['["b","gone","a"]', '["上海","北京"]'],
  ['not json', '[]'],
  [null, '[]'],
] as const) {
  test(`the right options ${correctAnswer} are named ${texts}`, () => {
    expect(toOptionTextAnswers([{ correctAnswer, optionDtos }])[0].correctAnswer).toBe(texts)
  })
}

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
