import type { RichText } from '../../../text-layer/RichText'
import type { ActivityModel } from '../ActivityModel'
import { getFormulaOfTextLines } from '../activityText'
import type { ActivityTemplate } from '../kinds/activityTemplates'
import type { ChoiceActivityConfig, ChoiceQuestion, OptionItem } from '../records/activityRecords'
import { emptyCell, formulaCellOf, muteOf, orBlank, rowOf, type FrameCell, type FrameData } from './frameData'

const optionPlaces = [0, 1, 2, 3]

export function choiceFrameTransform(activity: ActivityModel, template: ActivityTemplate): FrameData {
  const { choiceQuestions, interval, theme } = activity.data.getIn('config') as ChoiceActivityConfig
  const rows = choiceQuestions.map(rowsOfQuestion)
  return {
    tables: {
      [template.questionId!]: { data: rows.map(({ texts }) => texts) },
      [template.answerId!]: { data: rows.map(({ answers }) => answers) },
      [template.optionImageId]: { data: rows.map(({ formulas }) => formulas) },
    },
    variables: {
      [template.intervalId]: { val: interval / 1000 },
      [template.titleId]: { val: orBlank(theme) },
    },
    themeIndex: Number(activity.data.getIn('activitySetting')?.index) || 0,
    mute: muteOf(activity),
  }
}

/** The question itself comes after its options. */
function rowsOfQuestion({ optionItems, title }: ChoiceQuestion) {
  const cells = [...optionPlaces.map((place) => optionItems[place]?.option), title].map(cellsOfText)
  return {
    texts: rowOf(...cells.map(({ text }) => text)),
    answers: rowOf(...optionPlaces.map((place) => answerCell(optionItems[place]))),
    formulas: rowOf(...cells.map(({ formula }) => formula)),
  }
}

const answerCell = (option?: OptionItem): FrameCell => (option ? { val: option.answer ? '1' : '0' } : emptyCell)

function cellsOfText(richText?: RichText): Record<'text' | 'formula', FrameCell> {
  if (!richText) return { text: emptyCell, formula: emptyCell }
  const formula = formulaCellOf(getFormulaOfTextLines(richText.textLines))
  return formula ? { text: emptyCell, formula } : { text: { val: orBlank(richText.text) }, formula: emptyCell }
}
