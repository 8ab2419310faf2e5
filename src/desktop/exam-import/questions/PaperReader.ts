import { formulaMark, pictureMark, tableMark } from '../word/marks'
import { halfWidth } from './halfWidth'
import { isPaperEnd, isPaperHead, isSectionHeading } from './headings'
import { explanation, marker } from './markers'
import { mentionsPoints } from './mentionsPoints'
import { QuestionDraft } from './QuestionDraft'
import { letterAt, splitOptions, type SplitOptions } from './splitOptions'

/** Such as "② 6÷2=3" and "∴ x=3". */
const explanationGoesOn = /^(?:[A-Z][.、项]|故选|故答案|综上|所以|因此|第[一二三四五六七八九十\d]+步|[①-⑳∵∴=])/

/** A number as in "2、", "第2题" or "(2)", which begins no question here. */
const readOtherNumber = (line: string) => Number(/^[第（(]?\s*(\d+)\s*[、)）:：题]/.exec(halfWidth(line))?.[1])

/** Such as "（2）" in an explanation. */
const readStep = (line: string) => Number(/^[(（](\d+)[)）]/.exec(halfWidth(line))?.[1])

const isFirstOfList = (line: string) => readOtherNumber(line) === 1

const quote = (lines: string[]) => {
  const text = lines
    .join(' ')
    .replaceAll(new RegExp(`[${pictureMark}${formulaMark}${tableMark}]`, 'g'), ' ')
    .trim()
  return text ? `“${text.length > 16 ? `${text.slice(0, 16)}…` : text}”` : '图片'
}

/**
 * Reads the questions of a paper, line after line. What surely belongs to a question goes there. Anything else leaves
 * the questions as they are and makes its neighbours doubtful, so that the teacher compares them with the document.
 */
export class PaperReader {
  readonly questions: QuestionDraft[] = []
  private question?: QuestionDraft
  /** Which part of the question the last lines were. */
  private stage: 'text' | 'options' | 'details' | 'explanation' = 'text'
  /** Lines since then: the rest of this question, the beginning of the next one, headings. */
  private loose: string[] = []
  /** Whether the paper, or its section, says above the questions how much they count. */
  private readonly pointsAbove = { paper: false, section: false }
  private nextNumber = 1
  /** The last one of the explanation, 0 before the first, NaN when it isn't written in steps. */
  private step = NaN
  /** Lines that were taken for its next steps. They are the next question when options or a second answer follow. */
  private steps: string[] = []
  /** The question's number may be that of a step in the explanation before it. */
  private mayBeStep = false

  read(line: string) {
    const numbered = this.readNumber(line)
    if (numbered) return this.beginNumbered(numbered)
    const { question } = this
    if (!question) return void this.loose.push(line)
    question.isTypeLast = false

    const [, name, value] = marker.exec(line) ?? []
    const options = splitOptions(line, letterAt(question.options.length))
    if (name) this.readDetail(question, name, value)
    else if (explanation.test(line)) {
      this.placeLoose(question)
      this.stage = 'explanation'
      const text = line.replace(explanation, '').trim()
      this.step = text ? readStep(text) : 0
      this.steps = []
    } else if (options) this.readOptions(question, line, options)
    else this.readText(question, line)
  }

  /** Ends the last question, as the paper or a part of it ends here. */
  close() {
    const loose = this.loose.filter((line) => !isPaperEnd(line))
    this.loose = []
    if (loose.length > 0) this.question?.doubt(`其后的${quote(loose)}没有导入`)
    this.question = undefined
  }

  finish() {
    this.close()
    for (const [index, question] of this.questions.entries()) {
      const next = this.questions[index + 1]
      if (!question.isTypeLast || !next || next.type) continue
      for (const one of [question, next]) one.doubt(`【${question.type}】可能属于${one === next ? '本' : '下一'}题`)
    }
    return this.questions.map((question) => question.toQuestion())
  }

  private readNumber(line: string) {
    const [, number, rest] = /^(\d+)\.(.*)$/s.exec(halfWidth(line)) ?? []
    if (number === undefined) return undefined
    // "1.5 倍" begins no question; "3.2008年" does when the third is due, as does "1.2008年" in a new section.
    const isDue = Number(number) === this.nextNumber || (number === '1' && this.loose.some(isSectionHeading))
    if (/^\d/.test(rest) && !isDue) return undefined
    return { number, text: line.slice(number.length + 1).trim() }
  }

  private beginNumbered({ number, text }: { number: string; text: string }) {
    const { question: previous, stage } = this
    const { loose, hasHeading } = this.takeLoose()
    const question = this.begin(number)
    this.mayBeStep = stage === 'explanation'
    this.checkNumber(question, previous, hasHeading)
    if (previous && stage === 'text') question.doubt('上一题没有选项，本题可能是它的一部分')
    if (loose.length > 0) {
      if (stage === 'options') previous?.doubt(`${quote(loose)}可能属于最后一个选项`)
      // The solution of one question has no place in the next.
      if (stage === 'explanation') question.doubt(`其前的${quote(loose)}没有导入`)
      else {
        if (loose.some(mentionsPoints)) previous?.doubt(`${quote(loose)}可能属于本题`)
        question.text.push(...loose)
        question.doubt('题号前的文字已加入题目')
      }
    }
    question.text.push(text)
  }

  private checkNumber(question: QuestionDraft, previous: QuestionDraft | undefined, hasHeading: boolean) {
    const count = Number(question.number)
    const isNewSection = count === 1 && (!previous || hasHeading)
    const isAfterUnnumbered = previous?.number === '' && count === this.nextNumber + 1
    if (count !== this.nextNumber && !isNewSection && !isAfterUnnumbered) {
      const fault = count > this.nextNumber ? `缺少第 ${this.nextNumber} 题` : `题号 ${count} 重复`
      question.doubt(fault)
      previous?.doubt(`其后${fault}`)
    }
    if (count >= this.nextNumber || isNewSection) this.nextNumber = count + 1
  }

  private begin(number: string) {
    this.question = new QuestionDraft(number, this.pointsAbove.paper || this.pointsAbove.section)
    this.questions.push(this.question)
    this.stage = 'text'
    this.steps = []
    return this.question
  }

  private beginUnnumbered() {
    const text = this.loose
    this.loose = []
    if (text.length === 0) this.question?.doubt('可能混入了下一题')
    else if (this.stage === 'options') this.question?.doubt(`${quote(text)}可能属于最后一个选项`)
    const question = this.begin('')
    question.text.push(...text)
    question.doubt('没有识别到题号')
    return question
  }

  private takeLoose() {
    const isHeading = this.question ? isSectionHeading : isPaperHead
    const loose = this.loose.filter((line) => !isHeading(line))
    const hasHeading = loose.length < this.loose.length
    const sectionStart = this.loose.findIndex(isSectionHeading)
    const head = this.questions.length > 0 ? [] : this.loose.slice(0, sectionStart < 0 ? undefined : sectionStart)
    const section = this.loose.slice(head.length)
    const givesPoints = (line: string) =>
      (isHeading(line) && /\d\s*分(?!钟)/.test(halfWidth(line))) || mentionsPoints(line)
    this.pointsAbove.paper ||= head.some(givesPoints)
    if (hasHeading) this.pointsAbove.section = false
    this.pointsAbove.section ||= section.some(givesPoints)
    this.loose = []
    return { loose, hasHeading }
  }

  private holdsNextNumber(lines: string[]) {
    return lines.some((line) => readOtherNumber(line) === this.nextNumber) && !lines.some(isFirstOfList)
  }

  /** More of the question follows, so that the lines before it are part of the question too. */
  private placeLoose(question: QuestionDraft) {
    if (this.loose.length === 0) return
    const lastOption = question.options.at(-1)
    if (this.stage === 'options' && lastOption) {
      lastOption.optionBody += ` ${this.loose.join(' ')}`
      question.doubt(`${quote(this.loose)}已加入选项 ${lastOption.option}`)
    } else if (this.stage !== 'explanation') question.doubt(`${quote(this.loose)}没有导入`)
    this.loose = []
  }

  private readDetail(question: QuestionDraft, name: string, value: string) {
    const field = name === '答案' ? 'answer' : name === '分值' ? 'score' : 'type'
    if (question[field]) this.loosenSteps()
    if (this.loose.length > 0 && (question[field] || this.holdsNextNumber(this.loose))) {
      question = this.beginUnnumbered()
    }
    this.placeLoose(question)
    if (question[field]) return question.doubt(field === 'type' ? '标注了两种题型' : `有两处【${name}】`)
    if (field === 'type') {
      question.type = name as QuestionDraft['type']
      question.isTypeLast = true
    } else {
      question[field] = value
      this.stage = 'details'
    }
  }

  private loosenSteps() {
    this.loose.unshift(...this.steps)
    this.steps = []
  }

  private readOptions(question: QuestionDraft, line: string, { before, options, isUnsure }: SplitOptions) {
    const isFirst = options[0].option === 'A'
    if (isFirst) this.loosenSteps()
    if (this.stage === 'explanation' && !this.holdsNextNumber(this.loose)) {
      if (this.loose.length > 0) this.loose.push(line)
      return
    }
    const lastOption = question.options.at(-1)
    if (!lastOption && !isFirst) return this.readText(question, line)
    if (lastOption && this.stage === 'options' && !isFirst) {
      lastOption.optionBody = [lastOption.optionBody, ...this.loose, before].join(' ').trim()
      this.loose = []
    } else {
      if (this.loose.length > 0 || (lastOption && isFirst)) question = this.beginUnnumbered()
      if (before) question.text.push(before)
    }
    if (isUnsure) question.doubt('选项的划分不确定')
    question.options.push(...options)
    this.stage = 'options'
  }

  private readText(question: QuestionDraft, line: string) {
    if (this.stage === 'text' && !isSectionHeading(line)) {
      question.text.push(line)
      // "2.2008年" after "2. 再计算".
      const isSameNumber = this.mayBeStep && halfWidth(line).startsWith(`${question.number}.`)
      if (isSameNumber || this.holdsNextNumber(question.text)) question.doubt('可能混入了下一题')
      if (line.startsWith('【')) question.doubt(`${quote([line])}已加入题目`)
      return
    }
    if (this.stage === 'text') this.stage = 'details'
    const isNextStep = readStep(line) === this.step + 1
    const isExplanation = this.stage === 'explanation' && (isNextStep || explanationGoesOn.test(halfWidth(line)))
    if (!isExplanation || this.loose.length > 0) this.loose.push(line)
    else if (isNextStep) {
      this.step++
      this.steps.push(line)
    }
  }
}
