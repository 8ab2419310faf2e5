/*
 * Puts edited form rows back into a stored contest config and returns a new config. A judge config
 * has a single row, whose right and wrong texts are its statements; a choice config has one row
 * per question. Both go through correctAnswers, which matches stored items with texts by wording
 * and answer flag, so a reworded answer counts as one gone and one new.
 */
import { shuffle } from 'lodash-es'
import { createFormulaRichText } from '../../../elements/activity/activityText'
import type {
  ChoiceActivityConfig,
  ChoiceQuestion,
  JudgeConfig,
  JudgeItem,
} from '../../../elements/activity/records/activityRecords'
import type { FormRow } from './activityForms'
import { textOf } from './readQuestions'

/** The contest with its questions as they are written now. What nobody changed stays as it was stored. */
export function correctQuestions(config: JudgeConfig | ChoiceActivityConfig, rows: readonly FormRow[]) {
  if (config._type === 'ChoiceActivityConfig') return { ...config, choiceQuestions: rows.map(correctQuestion) }
  const judgeItems = correctAnswers(
    config.judgeItems,
    rows[0],
    ({ text }) => text,
    (text, answer): JudgeItem => ({ _type: 'JudgeItem', answer, text }),
  )
  return { ...config, judgeItems }
}

function correctQuestion(row: FormRow): ChoiceQuestion {
  // A row without `question` starts with no options, so its answers are all new and come out
  // shuffled.
  const { title, optionItems = [], ...others } = row.question ?? {}
  return {
    ...others,
    _type: 'ChoiceQuestion',
    title: title && textOf(title) === row.text ? title : createFormulaRichText({ text: row.text }),
    optionItems: correctAnswers(
      optionItems,
      row,
      ({ option }) => textOf(option),
      (text, answer) => ({ _type: 'OptionItem', answer, option: createFormulaRichText({ text }) }),
    ),
  }
}

/** New answers take the places of those that are gone: games show them in this order. */
function correctAnswers<Item extends { answer: boolean }>(
  items: readonly Item[],
  { right, wrong }: FormRow,
  read: (item: Item) => string,
  create: (text: string, answer: boolean) => Item,
): Item[] {
  const newOnes = (texts: string[], answer: boolean) => {
    const known = items.filter((item) => item.answer === answer).map(read)
    return texts.filter((text) => !known.includes(text)).map((text) => create(text, answer))
  }
  const [newRight, newWrong] = [newOnes(right, true), newOnes(wrong, false)]
  // shift takes a new text of the same kind out of its list, so the last line adds just what found
  // no place. Stored 三个, 四, 五个 with right 四个 and wrong 三个 give 三个, 四个: 五个 has no successor and
  // becomes [], which flatMap drops.
  const corrected = items.flatMap((item) => {
    const isKept = (item.answer ? right : wrong).includes(read(item))
    return isKept ? item : ((item.answer ? newRight : newWrong).shift() ?? [])
  })
  return [...corrected, ...shuffle([...newRight, ...newWrong])]
}
