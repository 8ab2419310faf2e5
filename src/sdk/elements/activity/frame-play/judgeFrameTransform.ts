import { partition } from 'lodash-es'
import type { ActivityModel } from '../ActivityModel'
import type { ActivityTemplate } from '../kinds/activityTemplates'
import { itemsOfSlide } from '../play/slideItems'
import type { JudgeConfig, JudgeItem } from '../records/activityRecords'
import { emptyCell, formulaCellOfContents, muteOf, orBlank, rowOf, themeIndexOf, type FrameData } from './frameData'

export function judgeFrameTransform(activity: ActivityModel, template: ActivityTemplate): FrameData {
  const { judgeItems, interval, theme } = activity.data.getIn('config') as JudgeConfig
  return {
    tables: {
      [template.questionId!]: { data: judgeItems.map(questionRow) },
      [template.intervalId]: { data: [rowOf({ val: interval / 1000 })] },
      // Pages take the formulas of the right statements first.
      [template.optionImageId]: { data: partition(judgeItems, 'answer').flat().map(formulaRow) },
    },
    lists: { [template.nameId!]: { data: playerNames(activity.ctrlElement.getSlideId()) } },
    variables: { [template.titleId]: { val: orBlank(theme) } },
    themeIndex: themeIndexOf(activity),
    mute: muteOf(activity),
  }
}

function questionRow({ text, answer, contents }: JudgeItem) {
  return rowOf(formulaCellOfContents(contents) ? emptyCell : { val: text }, { val: answer ? '1' : '2' })
}

const formulaRow = ({ contents }: JudgeItem) => ({ cells: [formulaCellOfContents(contents) ?? emptyCell] })

/** The items of the slide are the players. */
function playerNames(slideId: string): string[] {
  const [first, others] = partition(itemsOfSlide(slideId), ({ data }) => data.get('resourceId') === 'Material1')
  return [...first, ...others].map(({ data }) => orBlank(data.getIn('text')?.text))
}
