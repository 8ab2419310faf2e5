import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { AnswerArea } from './AnswerArea'
import { PaperReader } from './PaperReader'

/** Markers may share a line with others: "D. 丁 【答案】B 【分值】5". */
const betweenMarkers =
  /(?=【(?:答案|分值|判断题|单选题|多选题|解析|详解)】)|(?<=^【答案区】|【(?:判断题|单选题|多选题)】)/

/**
 * Reads the questions of an exam paper: numbered lines, each followed by its options and by lines such as 【答案】 and
 * 【分值】. After the line 【答案区】 numbered lines hold the answers of the questions so far.
 */
export function scanQuestions(lines: string[]): ParsedExamQuestion[] {
  const paper = new PaperReader()
  let area: AnswerArea | undefined
  let answeredCount = 0

  function endArea() {
    area?.give()
    const rest = area?.rest ?? []
    area = undefined
    return rest
  }

  for (const line of lines.flatMap((whole) => whole.split(betweenMarkers))) {
    const text = line.trim()
    if (!text) continue
    if (text.startsWith('【答案区】')) {
      paper.close()
      endArea()
      area = new AnswerArea(paper.questions.slice(answeredCount))
      answeredCount = paper.questions.length
    } else if (!area?.read(text)) {
      for (const earlier of endArea()) paper.read(earlier)
      paper.read(text)
    }
  }
  endArea()
  return paper.finish()
}
