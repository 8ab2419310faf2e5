import type { InteractionAnswer, InteractionInfo } from './createInteractionState'
import { getUnanswered } from './getUnanswered'

export interface AnswerRow extends Pick<InteractionAnswer, 'uid' | 'studentName' | 'duration'> {
  letters: { letter: string; isRight: boolean }[]
}

export interface AnswerBar {
  label: string
  names: string[]
  /** Of the students who have the card, from 0 to 1. */
  share: number
  isRight: boolean
}

export interface InteractionResults {
  /** The correct letters. */
  answer: string
  /** Percent of the students who have the card. */
  precision: string
  /** Seconds. */
  averageTime: string
  /** The best first. */
  rows: AnswerRow[]
  bars: AnswerBar[]
}

/** Two decimals, or none for a whole number. */
const formatNumber = (value: number) => value.toFixed(2).replace(/\.00$/, '')

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)

export function getInteractionResults(info: InteractionInfo): InteractionResults {
  const { students, options, totalStudentNum, answer: correct = [] } = info
  const isExact = ({ answer }: InteractionAnswer) =>
    answer.length === correct.length && correct.every((letter) => answer.includes(letter))
  const precise = students.filter(isExact)
  const byTime = (list: InteractionAnswer[]) => list.toSorted((one, other) => one.duration - other.duration)
  const ranked = [...byTime(precise), ...byTime(students.filter((student) => !isExact(student)))]

  const toBar = (label: string, names: string[], isRight = false): AnswerBar => ({
    label,
    names,
    share: names.length / totalStudentNum,
    isRight,
  })
  const namesOf = (list: { studentName: string }[]) => list.map(({ studentName }) => studentName)

  return {
    answer: correct.toSorted().join(''),
    precision: formatNumber((precise.length / totalStudentNum) * 100),
    averageTime: formatNumber(sum(students.map(({ duration }) => duration)) / totalStudentNum / 1000),
    rows: ranked.map(({ uid, studentName, duration, answer }) => ({
      uid,
      studentName,
      duration,
      letters: answer.map((letter) => ({ letter, isRight: correct.includes(letter) })),
    })),
    bars: [
      ...options.map((letter) =>
        toBar(letter, namesOf(students.filter(({ answer }) => answer.includes(letter))), correct.includes(letter)),
      ),
      toBar('未作答', namesOf(getUnanswered(info))),
    ],
  }
}
