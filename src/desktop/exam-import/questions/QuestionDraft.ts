import { type ParsedExamQuestion, scoreNotRead } from '@shared/channels/examParse'
import { emphasisMark, formulaMark, lookMarks, noteMark, pictureMark, struckMark, tableMark } from '../word/marks'
import { halfWidth } from './halfWidth'
import { isLastScored, mentionsPoints } from './mentionsPoints'
import { readAnswer, readFreeAnswer } from './readAnswer'
import { letterAt } from './splitOptions'

const emphasisLost = '加点、加粗或划线没有保留'

const leftOut = [
  [pictureMark, '图片或符号没有导入', '［图片］'],
  [formulaMark, '公式已转为文字', ''],
  [tableMark, '表格已转为文字', ''],
  [noteMark, '脚注没有导入', ''],
  [emphasisMark, emphasisLost, ''],
  [struckMark, emphasisLost, ''],
] as const

/** What asks for words that look different, in whatever way the document shows them. */
const namesEmphasis = /加粗|加点[字词]|[划画]线[部字词句]|[粗斜]体|黑体[字词]/

/** Such as "是水果的是（ B ）", or a box beside it, in a teacher's own copy. Students would read it. */
const holdsAnswer = /(?:[（(]|^)\s*(?:[A-H]{1,8}|[√✓×])\s*(?:[)）]|$)/m

/** Such as "（答案：A）", in the text or behind an option. */
const namesAnswer = /答案\s*[:：]\s*[(（]?(?:[A-H]+(?![a-z])|[√✓×对错]|正确)/

/** A question while the lines of its paper are being read. */
export class QuestionDraft {
  readonly text: string[] = []
  readonly options: ParsedExamQuestion['optionDtos'] = []
  type: ParsedExamQuestion['quesTypeText'] = ''
  /** No line followed that marker, so it may be the heading of what comes next. */
  isTypeLast = false
  /** As the document has them, after their markers. */
  answer?: string
  score?: string
  private readonly doubts = new Set<string>()

  /** Without a number it was found by its options only. */
  constructor(
    readonly number: string,
    /** Its heading, say, tells how much it counts. */
    public hasPointsElsewhere: boolean,
  ) {}

  /** Tells the teacher what to compare with the document. */
  doubt(reason: string) {
    this.doubts.add(reason)
  }

  toQuestion(): ParsedExamQuestion {
    this.checkOptions()
    const correctAnswerArray = this.readAnswers()
    const quesScore = this.readScore()
    if (`${this.answer}${this.score}`.includes(struckMark)) this.doubt('答案或分值中有划去的内容')
    const quesBody = this.toPlainText(this.text.join('\n'))
    if (namesEmphasis.test(quesBody)) this.doubt(emphasisLost)
    const optionDtos = this.options.map(({ option, optionBody }) => ({
      option,
      optionBody: this.toPlainText(optionBody),
    }))
    const isAnswerSeen = [quesBody, ...optionDtos.map(({ optionBody }) => optionBody)].some((text) =>
      namesAnswer.test(halfWidth(text)),
    )
    if (isAnswerSeen || holdsAnswer.test(halfWidth(quesBody))) this.doubt('题目中可能写有答案')
    const isMultiple = correctAnswerArray.length > 1
    if (isMultiple ? ['单选题', '判断题'].includes(this.type) : this.type === '多选题') {
      this.doubt(`标注为${this.type}，答案却有 ${correctAnswerArray.length} 个`)
    }
    return {
      number: this.number,
      quesBody,
      optionDtos,
      correctAnswerArray,
      quesScore,
      quesTypeText: this.type,
      quesType: this.type === '判断题' ? 3 : isMultiple ? 2 : 1,
      ...(this.doubts.size > 0 && { doubt: [...this.doubts].join('；') }),
    }
  }

  private toPlainText(text: string) {
    for (const [mark, reason] of leftOut) if (text.includes(mark)) this.doubt(reason)
    return leftOut.reduce((plain, [mark, , place]) => plain.replaceAll(mark, place), text).trim()
  }

  private checkOptions() {
    const { options } = this
    if (options.length === 0) return
    if (options.some(({ option }, index) => option !== letterAt(index))) this.doubt('选项的字母不连续')
    else if (options.length === 1) this.doubt('只有一个选项')
    const next = letterAt(options.length)
    const nextQuestion = new RegExp(`\\s${Number(this.number) + 1}[.、](?!\\d)`)
    if (nextQuestion.test(halfWidth(options.at(-1)!.optionBody))) this.doubt('可能混入了下一题')
    const unread = new RegExp(`(?:^|\\s)${next}(?![A-Za-z])|${next}[、:：)）]`)
    if (unread.test(options.at(-1)!.optionBody)) this.doubt(`选项 ${next} 可能混入了上一个选项`)
    if (options.some(({ optionBody }) => optionBody.includes('【'))) this.doubt('选项中混有【】标注')
  }

  /** Letters of options only, once there are options. */
  private readAnswers() {
    const answer = this.answer?.trim()
    if (!answer) return []
    if (this.options.length === 0) return readFreeAnswer(answer)
    const named = readAnswer(answer, this.options)
    if (named) return named
    this.doubt(`答案“${answer.replaceAll(lookMarks, '').replaceAll(pictureMark, '［图片］')}”与选项不符`)
    this.hasPointsElsewhere ||= mentionsPoints(answer)
    return this.options.map(({ option }) => option).filter((option) => halfWidth(answer).toUpperCase().includes(option))
  }

  private readScore() {
    if (this.score !== undefined) {
      const [, score] =
        /^[\s:：([（［【]*(\d+)(?:\.?|[^\d.]\D{0,8})$/.exec(halfWidth(this.score).replaceAll(lookMarks, '')) ?? []
      return score === undefined ? NaN : Number(score)
    }
    if (
      this.hasPointsElsewhere ||
      this.text.some(mentionsPoints) ||
      isLastScored(this.options.map(({ optionBody }) => optionBody))
    )
      this.doubt(scoreNotRead)
    return 0
  }
}
