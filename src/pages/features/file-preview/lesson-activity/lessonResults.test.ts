/*
 * Feeds small hand-made answers through the real functions, without mocks: first the counting of
 * marks, then the building of results, then the ranking. The ranking test passes the output of
 * buildLessonResults on to rankGroups, so it covers both together.
 */
import { expect, test } from 'vitest'
import type { DeviceItem } from '@pages/classroom'
import { buildLessonResults, countCorrectAnswers, type LessonAnswer, QuestDataType, rankGroups } from './lessonResults'

const { one, two, three } = QuestDataType

/**
 * Only `isCorrect === true` counts as right, so the empty third option is an error: 1 right, 2
 * wrong.
 */
const options = JSON.stringify({ optionKeys: [{ isCorrect: true }, { isCorrect: false }, {}] })
/**
 * State 2 drops out of the count instead of being wrong, which leaves one right and one wrong.
 */
const pairs = JSON.stringify({ optionMatchInfos: [{ answerState: 0 }, { answerState: 1 }, { answerState: 2 }] })

for (const [what, type, answer, rightNum, errorNum] of [
  ['chosen options', one, options, 1, 2],
  ['matched pairs, without those not asked for', three, pairs, 1, 1],
  ['nothing of other answers', two, options, 0, 0],
  ['nothing that can’t be read', one, '{', 0, 0],
] as const) {
  test(`what is right and wrong counts ${what}`, () =>
    expect(countCorrectAnswers(type, answer)).toEqual({ rightNum, errorNum }))
}

/**
 * Type two yields no `correctData`, so the rate comes from `innerCorrectRate`, here text that must
 * pass through Number.
 */
const answerOf = (answerUserId: string, answer: Partial<LessonAnswer> = {}): LessonAnswer => ({
  questDataType: two,
  answerResVOStr: '{}',
  answerUserId,
  innerCorrectRate: '0.5',
  answerDurationMS: 1000,
  ...answer,
})

test('the first answer says how all are told', () => {
  const students = [{ studentUid: 'a', studentName: '陈一诺', studentCode: '' }]
  // Although b is of a type that can be counted, `answers[0]` is of type two and decides for both.
  expect(buildLessonResults([answerOf('a'), answerOf('b', { questDataType: one })], students)).toMatchObject([
    { answerUsername: '陈一诺', showCorrectData: false, correctData: undefined },
    { answerUsername: '', showCorrectData: false, correctData: undefined },
  ])
})

test('groups are ranked by what they know, then by how fast they were', () => {
  const group = (name: string, ...members: string[]) =>
    ({
      type: 'group',
      uid: name,
      name,
      children: members.map((bindUserUid) => ({ item: { bindUserUid } })),
    }) as unknown as DeviceItem
  const seating = [group('slow', 'a', 'b'), group('absent', 'x'), group('fast', 'c'), group('best', 'd')]
  const results = buildLessonResults(
    [
      answerOf('a', { innerCorrectRate: 1, answerDurationMS: 3000 }),
      answerOf('b', { innerCorrectRate: 0 }),
      answerOf('c'),
      answerOf('d', { innerCorrectRate: 0.9, answerDurationMS: 9000 }),
    ],
    [],
  )
  const ranked = rankGroups(results, seating).map(({ group: { groupName }, sta }) => [groupName, sta])
  // slow averages (1 + 0) / 2 = 0.5 and (3000 + 1000) / 2 = 2000 ms, so it ties with fast and
  // loses on time; absent has no answers and is left out.
  expect(ranked).toEqual([
    ['best', { avgCorrectRate: 0.9, avgDuration: 9000 }],
    ['fast', { avgCorrectRate: 0.5, avgDuration: 1000 }],
    ['slow', { avgCorrectRate: 0.5, avgDuration: 2000 }],
  ])
})
