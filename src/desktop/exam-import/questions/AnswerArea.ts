import groupBy from 'lodash-es/groupBy.js'
import { writeNumber } from '../word/writeNumber'
import { halfWidth } from './halfWidth'
import { isSectionHeading } from './headings'
import { explanation, marker, splitMarkers } from './markers'
import { mentionsPoints } from './mentionsPoints'
import type { QuestionDraft } from './QuestionDraft'
import { looksLikeAnswer, readAnswer, unwrapAnswer } from './readAnswer'
import { splitOptions } from './splitOptions'

interface Entry {
  number: string
  /** What stands there without a marker. */
  text: string
  answer?: string
  score?: string
}

/** Not "2-5.", which names several questions at once and can't be read. Only a line may begin as in "1.2008年". */
const label = /(?<![\d.]|[~～–—-]\s*)(\d+)([.、])(?:(?!\d)|(?<=^\d+[.、]))/g

const sectionNumbers = Array.from({ length: 30 }, (_, index) => writeNumber(index + 1, 'chineseCounting'))

const isDetail = (line: string) => /^【(?:答案|分值)】/.test(line) || explanation.test(line)

/** The answers that a paper gives together, after its questions. */
export class AnswerArea {
  private readonly entries: Entry[] = []
  /** How many entries each number has. */
  private readonly entryCounts = new Map<number, number>()
  private readonly questionsByNumber: Record<string, QuestionDraft[] | undefined>

  constructor(private readonly questions: QuestionDraft[]) {
    this.questionsByNumber = groupBy(questions, ({ number }) => Number(number))
  }

  /** Takes the answers from the lines after 【答案区】. Returns the lines of the paper's next part, if there is one. */
  read(lines: string[]): string[] {
    const entries = lines.map((line) => this.readLine(line))
    const starts = lines.flatMap((_, index) => (entries[index].length > 0 ? index : []))
    let end = 0
    let isExplained = false
    for (const [at, start] of starts.entries()) {
      const following = lines.slice(start + 1, starts[at + 1])
      const otherLine = following.findIndex((line) => !isDetail(line))
      const details = following.slice(0, otherLine < 0 ? undefined : otherLine)
      readDetails(entries[start].at(-1)!, details)
      const kind = this.judge(entries[start][0], following)
      const isStep: boolean = kind === 'answered' && isExplained
      if (kind !== 'answer' && !isStep) {
        this.lookAtOthers(lines.slice(0, end))
        return lines.slice(end)
      }
      isExplained = (isStep || explanation.test(details.at(-1) ?? '')) && !following.some(isSectionHeading)
      if (!isStep) for (const entry of entries[start]) this.add(entry)
      end = start + 1 + details.length
    }
    this.lookAtOthers(lines)
    return []
  }

  /** Lines without an answer may say how much the questions count, or hold some that can't be read. */
  private lookAtOthers(lines: string[]) {
    const isOther = lines.map((line) => !isDetail(line) && this.readLine(line).length === 0)
    const hasPoints = lines.some((line, at) => (isOther[at] && mentionsPoints(line)) || /^【分值】\s*每/.test(line))
    if (hasPoints) for (const question of this.questions) question.hasPointsElsewhere = true
    const unread = lines.find((line, at) => {
      const isOption = halfWidth(line).startsWith('A.') && isOther[at - 1]
      return isOther[at] && (isOption || /^\d+、/.test(line))
    })
    if (unread) this.questions.at(-1)?.doubt(`答案区的“${unread.slice(0, 16)}”没有导入`)
    const sections = lines
      .filter(isSectionHeading)
      .map((line) => sectionNumbers.indexOf(/[一二三四五六七八九十]+/.exec(line)?.[0] ?? ''))
      .filter((section) => section >= 0)
    if (sections.some((section, at) => section < sections[at - 1])) {
      for (const question of this.questions) question.doubt('答案区的顺序与试卷不同')
    }
  }

  private readLine(line: string): Entry[] {
    const labels = [...halfWidth(line).matchAll(label)]
    if (labels[0]?.index !== 0) return []
    const readEntry = (at: number, end?: number) => {
      const { 0: sign, 1: number, index } = labels[at]
      return readDetails({ number, text: '' }, [line.slice(index + sign.length, end)])
    }
    const entries = labels.map((_, at) => readEntry(at, labels[at + 1]?.index))
    const areInRow = entries.every(
      ({ number, text, answer = text }, at) =>
        at === 0 || (Number(number) > Number(entries[at - 1].number) && Boolean(answer)),
    )
    if (areInRow && entries.every((entry) => this.isAnswer(entry))) return entries
    // Numbers within the answer of one question.
    return labels[0][2] === '.' ? [readEntry(0)] : []
  }

  private isAnswer({ number, text, answer = text }: Entry) {
    return looksLikeAnswer(answer) || this.findQuestions(number).some(({ options }) => readAnswer(answer, options))
  }

  private add(entry: Entry) {
    this.entries.push(entry)
    this.entryCounts.set(Number(entry.number), this.countEntries(entry.number) + 1)
  }

  private countEntries(number: string) {
    return this.entryCounts.get(Number(number)) ?? 0
  }

  private findQuestions(number: string) {
    return this.questionsByNumber[Number(number)] ?? []
  }

  /**
   * The paper's next part has questions with options or answers of their own, or with numbers that were answered. These may
   * also be the steps of a solution.
   */
  private judge({ number, text, answer }: Entry, following: string[]): 'answer' | 'question' | 'answered' {
    const answeredCount = this.countEntries(number)
    const isAnswered = answeredCount >= this.findQuestions(number).length
    const optionsAt = following.findIndex((line) => halfWidth(line).startsWith('A.'))
    const hasOptions = optionsAt >= 0 || (splitOptions(text, 'A')?.options.length ?? 0) > 1
    const hasAnswer = following.slice(Math.max(optionsAt, 0)).some((line) => line.includes('【答案】'))
    // An answer may be followed by a word on each option.
    if (text ? this.isAnswer({ number, text }) : answer !== undefined) {
      return hasOptions && (isAnswered || hasAnswer) ? 'question' : 'answer'
    }
    if (hasOptions || (text && (hasAnswer || answer !== undefined))) return 'question'
    if (!text || !isAnswered) return 'answer'
    return answeredCount > 0 ? 'answered' : 'question'
  }

  /** In order when the numbers agree one by one, so that sections may begin at 1 again; else by number. */
  give() {
    const withoutAnswer = this.questions.filter(({ answer }) => !answer)
    const inOrder = [withoutAnswer, this.questions].find(
      (questions) =>
        questions.length === this.entries.length &&
        questions.every(({ number }, index) => Number(number) === Number(this.entries[index].number)),
    )
    for (const [index, entry] of this.entries.entries()) {
      const { number } = entry
      const found = inOrder ? [inOrder[index]] : this.findQuestions(number)
      if (found.length === 0) this.questions.at(-1)?.doubt(`答案区有第 ${number} 题，试卷中却没有`)
      else if (found.length > 1 || (!inOrder && this.countEntries(number) > 1)) {
        for (const question of found) question.doubt(`题号 ${number} 重复，答案区的答案无法对应`)
      } else giveEntry(found[0], entry)
    }
    this.doubtRows()
  }

  /** "1. ABCD 5. DCBA" may hold the answers of eight questions. */
  private doubtRows() {
    for (const [index, question] of this.questions.entries()) {
      const { answer, options, type } = question
      if (!answer || type === '多选题' || (readAnswer(answer, options)?.length ?? 0) < 2) continue
      const isBesideGap = [index - 1, index + 1].some((at) => this.questions[at] && !this.questions[at].answer)
      if (isBesideGap) question.doubt('答案可能属于几道题')
    }
  }
}

function readDetails(entry: Entry, lines: string[]) {
  for (const part of lines.flatMap(splitMarkers)) {
    const [, name, value] = marker.exec(part) ?? []
    if (name === '答案') entry.answer ??= value
    else if (name === '分值') entry.score ??= value
    else if (!name && !explanation.test(part)) entry.text ||= part
  }
  return entry
}

function giveEntry(question: QuestionDraft, { text, answer = text, score }: Entry) {
  const all = [question.answer, text, answer].filter(Boolean).map((one) => unwrapAnswer(one!))
  if (new Set(all).size > 1) question.doubt('答案区有另一个答案')
  question.answer ||= answer
  if (score !== undefined) question.score ||= score
}
