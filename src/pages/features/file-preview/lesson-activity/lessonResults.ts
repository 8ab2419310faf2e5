import type { ClassStudent, DeviceItem } from '@pages/classroom'

export enum QuestDataType {
  one = 0,
  two = 1,
  three = 2,
}

/** One student's answer, as the cloud keeps it. */
export interface LessonAnswer {
  questDataType: QuestDataType
  /** The answer as JSON text. */
  answerResVOStr: string
  answerUserId: string
  /** 0 to 1. */
  innerCorrectRate: number | string
  answerDurationMS?: number
}

export interface CorrectCounts {
  rightNum: number
  errorNum: number
}

export interface LessonActivityResult extends LessonAnswer {
  answerUsername: string
  /** The answers are told by what is right and wrong in them, not by a rate. */
  showCorrectData: boolean
  correctData?: CorrectCounts
}

export interface GroupResultStats {
  group: { groupName: string; groupUid: string }
  /** `avgDuration` in milliseconds, `avgCorrectRate` from 0 to 1. */
  sta: { avgDuration: number; avgCorrectRate: number }
  list: LessonActivityResult[]
}

/** `answerState` of a part that was never to be answered, and of a right one. */
const notAsked = 2
const right = 0

export function countCorrectAnswers(questDataType: QuestDataType, answerResVOStr: string): CorrectCounts {
  const marks = readMarks(questDataType, answerResVOStr)
  const rightNum = marks.filter(Boolean).length
  return { rightNum, errorNum: marks.length - rightNum }
}

/** For each part of the answer, whether it is right. */
function readMarks(questDataType: QuestDataType, answerText: string): boolean[] {
  try {
    const { optionKeys = [], optionMatchInfos = [] } = JSON.parse(answerText)
    if (questDataType === QuestDataType.one) return optionKeys.map(({ isCorrect }: any) => isCorrect === true)
    if (questDataType !== QuestDataType.three) return []
    const states: number[] = optionMatchInfos.map(({ answerState }: any) => answerState)
    return states.filter((state) => state !== notAsked).map((state) => state === right)
  } catch {
    return [] // One answer that can't be read doesn't hide the others.
  }
}

export function buildLessonResults(answers: LessonAnswer[], students: ClassStudent[]): LessonActivityResult[] {
  const names = new Map(students.map(({ studentUid, studentName }) => [studentUid, studentName]))
  const showCorrectData = [QuestDataType.one, QuestDataType.three].includes(answers[0]?.questDataType)
  return answers.map((answer) => ({
    ...answer,
    answerUsername: names.get(answer.answerUserId) ?? '',
    showCorrectData,
    correctData: showCorrectData ? countCorrectAnswers(answer.questDataType, answer.answerResVOStr) : undefined,
  }))
}

/** 0 to 1; 0 also for an answer in which nothing was to be judged. */
function correctRate({ correctData, innerCorrectRate }: LessonActivityResult) {
  if (!correctData) return Number(innerCorrectRate)
  const { rightNum, errorNum } = correctData
  return rightNum / (rightNum + errorNum || 1)
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length

/** The seating groups that have answers: the best first, of equally good ones the faster. */
export function rankGroups(results: LessonActivityResult[], seating: DeviceItem[]): GroupResultStats[] {
  return seating
    .filter(({ type }) => type === 'group')
    .map(({ uid, name = '', children = [] }) => {
      const members = children.map(({ item }) => item?.bindUserUid).filter(Boolean)
      return {
        group: { groupName: name, groupUid: uid },
        list: results.filter(({ answerUserId }) => members.includes(answerUserId)),
      }
    })
    .filter(({ list }) => list.length > 0)
    .map(({ group, list }) => ({
      group,
      sta: {
        avgDuration: mean(list.map(({ answerDurationMS = 0 }) => answerDurationMS)),
        avgCorrectRate: mean(list.map(correctRate)),
      },
      list,
    }))
    .sort((a, b) => b.sta.avgCorrectRate - a.sta.avgCorrectRate || a.sta.avgDuration - b.sta.avgDuration)
}

export const percentText = (rate: number | string) => `${Math.round(Number(rate) * 100)}%`

export const secondsText = (ms = 0) => `${Math.floor(ms / 1000)}s`
