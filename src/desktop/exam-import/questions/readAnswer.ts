import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { lookMarks } from '../word/marks'
import { halfWidth } from './halfWidth'

type Options = ParsedExamQuestion['optionDtos']

/** What stands before an answer, as in "正确答案：B" and "故选B". */
const introduction =
  /^(?:[【[［](?:正确|参考|标准)?答案[】\]］]|[答解][:：]|(?:故|应|正确|参考|标准|本题)*(?:答案|选项|选择|选)(?:应?为|是(?=.))?)[\s:：]*/
/** What stands after letters, as in "B项正确". */
const ending = /(?<=^[A-Z][A-Z\s,，、和与]*)(?:选?项)?(?:正确)?$/
const brackets = /^[([{（［【〔“"]([^()[\]{}（）［］【】〔〕“”"]*)[)\]}）］】〕”"]$/
const reason = /(?<=.)[（([【]?(?:解析|详解|分析|点拨|理由|因为|考点|解[:：]).*$/s
const signs = /[\s_,，、;；:：.。()（）[\]［］【】]/g

const yes = /^(?:对|是|真|正确|√|✓|✔|☑|t|true|yes|right)$/i
const no = /^(?:错|否|假|错误|不对|不是|不正确|×|✗|✘|✕|╳|x|f|false|no|wrong)$/i

const truthOf = (text: string) => (yes.test(text) ? true : no.test(text) ? false : undefined)

/** The answer alone: "B" for "答案：（B）。" */
export function unwrapAnswer(text: string): string {
  if (text.length > 500) return text
  const bare = halfWidth(text)
    .replaceAll(lookMarks, '')
    .replace(/^[\s_:：]+|[\s_,，;；。.]+$/g, '')
    .replace(introduction, '')
    .replace(ending, '')
    .replace(brackets, '$1')
  return bare === text ? bare : unwrapAnswer(bare)
}

const unwrapWithoutReason = (text: string) => unwrapAnswer(text.replace(reason, ''))

const lettersOf = (answer: string) => [
  ...answer
    .replace(/[和与](?<=[A-Z]\s*.)(?=\s*[A-Z])/g, '')
    .replace(signs, '')
    .toUpperCase(),
]

const areLetters = (letters: string[], last = 'Z') =>
  letters.every((letter) => letter >= 'A' && letter <= last) && new Set(letters).size === letters.length

/** Whether a text on its own reads as an answer: "AC", "选B", "✓". */
export const looksLikeAnswer = (text: string) =>
  [unwrapAnswer(text), unwrapWithoutReason(text)].some(
    (answer) => truthOf(answer) !== undefined || areLetters(lettersOf(answer), 'H'),
  )

/** The answer of a question without options: letters, or a word such as "正确". */
export function readFreeAnswer(text: string) {
  const answer = unwrapAnswer(text)
  const letters = lettersOf(answer)
  return areLetters(letters) ? letters : [answer]
}

/** The letters of the options that an answer names, by letter or by text. Nothing when that isn't clear. */
export const readAnswer = (text: string, options: Options): string[] | undefined =>
  findNamed(unwrapAnswer(text), options) ?? findNamed(unwrapWithoutReason(text), options)

function findNamed(answer: string, options: Options) {
  if (!answer) return undefined
  const bodies = options.map(({ option, optionBody }) => ({ option, body: unwrapAnswer(optionBody) }))
  const [, letter, rest] = /^([A-Z])[\s.、:：]*(.+)$/s.exec(answer) ?? []
  const named = bodies.filter(({ option, body }) => body === answer || (option === letter && body === rest))
  const truth = truthOf(answer)
  const [same, opposite] = [truth, !truth].map((value) => bodies.filter(({ body }) => truthOf(body) === value))
  if (truth !== undefined && same.length === 1 && opposite.length > 0) named.push(same[0])

  const readings = new Set(named.map(({ option }) => option))
  const letters = lettersOf(answer)
  const ofLetters = options.filter(({ option }) => letters.includes(option)).map(({ option }) => option)
  if (areLetters(letters) && ofLetters.length === letters.length) readings.add(ofLetters.join(''))
  // "B" may name the option B or the one that reads "B".
  return readings.size === 1 ? [...readings].flatMap((reading) => [...reading]) : undefined
}
