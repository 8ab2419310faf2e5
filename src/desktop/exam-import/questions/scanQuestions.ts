import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { AnswerArea } from './AnswerArea'
import { splitMarkers } from './markers'
import { PaperReader } from './PaperReader'

const areaMarker = '【答案区】'

/**
 * Reads the questions of an exam paper: numbered lines, each followed by its options and by lines such as 【答案】 and
 * 【分值】. After the line 【答案区】 numbered lines hold the answers of the questions so far.
 */
export function scanQuestions(lines: string[]): ParsedExamQuestion[] {
  const paper = new PaperReader()
  let answeredCount = 0
  for (const [index, part] of splitAtAreas(lines).entries()) {
    let questionLines = part
    if (index > 0) {
      paper.close()
      const area = new AnswerArea(paper.questions.slice(answeredCount))
      answeredCount = paper.questions.length
      questionLines = area.read(part)
      area.give()
    }
    for (const line of questionLines.flatMap(splitMarkers)) paper.read(line)
  }
  return paper.finish()
}

/** The lines before the first answer area, then those after each one's marker. */
function splitAtAreas(lines: string[]) {
  const parts: string[][] = [[]]
  for (const line of lines.map((whole) => whole.trim())) {
    if (line.startsWith(areaMarker)) parts.push([line.slice(areaMarker.length).trim()])
    else parts.at(-1)!.push(line)
  }
  return parts.map((part) => part.filter(Boolean))
}
