import { halfWidth } from './halfWidth'
import type { QuestionDraft } from './QuestionDraft'

interface Entry {
  number: string
  answer: string
  score?: string
}

const looksLikeAnswer = (text: string) => /^[对错正确误√×]{0,2}$|^[A-Za-z、,，\s]+$|^[A-Z]+[\s（(。；;]/.test(text)

/** The answers that a paper gives together, after its questions. */
export class AnswerArea {
  private readonly entries: Entry[] = []
  /** Lines since the last answer. */
  rest: string[] = []

  constructor(private readonly questions: QuestionDraft[]) {}

  /** False for a line that begins a question: the area has ended before `rest`. */
  read(line: string): boolean {
    const text = halfWidth(line)
    // "2-5." names several questions at once, which can't be read.
    const labels = [...text.matchAll(/(?<![\d.~～–—-]\s*)(\d+)\.(?!\d)/g)]
    if (labels[0]?.index !== 0) {
      const [, score] = /^【分值】(.*)/.exec(line) ?? []
      const last = this.entries.at(-1)
      if (score && last) last.score = score
      else this.rest.push(line)
      return true
    }
    const entries = labels.map(({ 0: label, 1: number, index }, at) => ({
      number,
      answer: line
        .slice(index + label.length, labels[at + 1]?.index)
        .replace('【答案】', '')
        .trim(),
    }))
    if (!entries.every(({ answer }) => looksLikeAnswer(answer))) return false
    this.entries.push(...entries)
    this.rest = []
    return true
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
      const isSame = (other: { number: string }) => Number(other.number) === Number(number)
      const found = inOrder ? [inOrder[index]] : this.questions.filter(isSame)
      if (found.length === 0) this.questions.at(-1)?.doubt(`答案区有第 ${number} 题，试卷中却没有`)
      else if (found.length > 1 || (!inOrder && this.entries.filter(isSame).length > 1)) {
        for (const question of found) question.doubt(`题号 ${number} 重复，答案区的答案无法对应`)
      } else giveEntry(found[0], entry)
    }
  }
}

function giveEntry(question: QuestionDraft, { answer, score }: Entry) {
  if (question.answer && question.answer !== answer) question.doubt('答案区有另一个答案')
  question.answer ||= answer
  if (score !== undefined) question.score ||= score
}
