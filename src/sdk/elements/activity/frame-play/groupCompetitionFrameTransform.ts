import { partition } from 'lodash-es'
import { imageUrl2Base64 } from '../../../kernel/utils/pictures'
import type { ActivityModel } from '../ActivityModel'
import { ActivityDifficulty } from '../kinds/activityKinds'
import type { ActivityTemplate } from '../kinds/activityTemplates'
import { findItem } from '../play/slideItems'
import type { GroupCompetitionConfig, GroupCompetitionItem } from '../records/activityRecords'
import { formulaCellOfContents, muteOf, orBlank, rowOf, themeIndexOf, type FrameData } from './frameData'

export async function groupCompetitionFrameTransform(
  activity: ActivityModel,
  template: ActivityTemplate,
): Promise<FrameData> {
  const { items, interactiveTheme, difficulty = 'Low' } = activity.data.getIn('config') as GroupCompetitionConfig
  const slideId = activity.ctrlElement.getSlideId()
  const [right, wrong] = partition(items.filter(Boolean), 'isCorrect')
  const options = await Promise.all([...right, ...wrong].map((item) => currentOption(item, slideId)))
  const texts = options.map(({ formula, text }) => (formula ? '' : text))
  const title = orBlank(interactiveTheme)
  const stars = ActivityDifficulty[difficulty] + 1
  return {
    lists: {
      [template.disturbId!]: { data: texts.slice(right.length) },
      [template.answerId!]: { data: texts.slice(0, right.length) },
      [template.optionImageId]: { data: options.map(({ formula }) => formula ?? '') },
      [template.bgImageId!]: { data: options.map(({ picture }) => picture) },
    },
    tables: { [template.settingId!]: { data: [rowOf({ val: title }, { val: stars })] } },
    variables: { [template.titleId]: { val: title }, [template.starId!]: { val: stars } },
    mute: muteOf(activity),
    themeIndex: themeIndexOf(activity),
  }
}

/** As its item on the slide looks now, which may have been edited since. */
async function currentOption({ id, text }: GroupCompetitionItem, slideId: string) {
  const item = findItem(id, slideId)
  if (!item) return { text, picture: '' }
  const picture: string = item.data.getIn('background')?.source?.url ?? ''
  return {
    text: item.data.getIn('text')?.text ?? '',
    formula: formulaCellOfContents(item.data.getIn('contents')),
    // The page is another document, which can't read what this one holds.
    picture: picture.startsWith('blob:') ? await imageUrl2Base64(picture) : picture,
  }
}
