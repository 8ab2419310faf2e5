/*
 * Turns a stored config back into form rows, which correctQuestions can write back once they are
 * edited. A judge config gives one row without a text, a choice config one row per question, and
 * any other config, or none, gives undefined. Right and wrong texts are split apart, so the lists
 * no longer tell how the two were mixed.
 */
import { partition } from 'lodash-es'
import type { ActivityConfig } from '../../../elements/activity/records/activityRecords'
import type { RichText } from '../../../text-layer/RichText'
import type { ActivityContent, FormRow } from './activityForms'

export const textOf = (richText?: RichText) => richText?.text ?? ''
const hasFormula = (richText?: RichText) =>
  richText?.textLines.some(({ textRuns }) => textRuns.some(({ extensions = [] }) => extensions.length > 0)) ?? false

/**
 * What was written for a contest, whose questions stand nowhere on the slide. Nothing for other activities, and where
 * there are formulas, which a form would lose.
 */
export function readQuestions(config?: ActivityConfig): ActivityContent | undefined {
  const rows = config?._type === 'JudgeConfig' ? statementsOf(config) : questionsOf(config)
  return rows && { rows, extras: [] }
}

function statementsOf({ judgeItems }: Extract<ActivityConfig, { _type: 'JudgeConfig' }>): FormRow[] | undefined {
  // A single statement with contents rules out the whole config.
  if (judgeItems.some(({ contents = [] }) => contents.length > 0)) return undefined
  const [right, wrong] = partition(judgeItems, 'answer').map((items) => items.map(({ text }) => text))
  return [{ text: '', right, wrong }]
}

function questionsOf(config?: ActivityConfig): FormRow[] | undefined {
  if (config?._type !== 'ChoiceActivityConfig') return undefined
  const { choiceQuestions } = config
  const texts = choiceQuestions.flatMap(({ title, optionItems }) => [title, ...optionItems.map(({ option }) => option)])
  if (texts.some(hasFormula)) return undefined
  return choiceQuestions.map((question) => {
    const [right, wrong] = partition(question.optionItems, 'answer').map((items) =>
      items.map(({ option }) => textOf(option)),
    )
    // The stored question goes along because correctQuestion takes the unchanged title and
    // options, and their order, from it.
    return { text: textOf(question.title), right, wrong, question }
  })
}
