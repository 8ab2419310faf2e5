import { tableMark } from '../word/marks'
import { halfWidth } from './halfWidth'

const sectionStart =
  /^(?:[（(]?[一二三四五六七八九十]+(?:\s*[、.]|[)）])|第\s*[一二三四五六七八九十\d]+\s*(?:部分|[节卷大])|part\b|section\b)/i
const instruction = /题|分|选|阅读|听|回答|完成|要求|正确/
const paperHead =
  /试[卷题]|考[试号]|测[试验]|小测|练习|作业|姓名|班级|学[号校期年]|年级|单元|得分|总分|满分|分钟|注意事项/

const scoreTableOrType = new RegExp(`^(?:【..题】$|${tableMark}题号)`)

const clausesOf = (line: string) =>
  line
    .replace(/[（(].*?[)）]/g, '')
    .split(/[，。！？；,!?;]/)
    .filter((clause) => clause.trim())

/** Such as "二、词汇" or "一、选择题：本题共8小题，每小题3分。": nothing that a question asks about. */
export function isSectionHeading(line: string) {
  if (!sectionStart.test(halfWidth(line))) return false
  const clauses = clausesOf(line)
  return clauses.length === 1 ? line.length <= 30 : clauses.every((clause) => instruction.test(clause))
}

/** What stands above the first question, such as "期中考试" and "班级：____". */
export const isPaperHead = (line: string) =>
  isSectionHeading(line) || scoreTableOrType.test(line) || (clausesOf(line).length <= 1 && paperHead.test(line))
