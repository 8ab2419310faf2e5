import { expect, test } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { testKernel } from '../../../testing/testKernel'
import { ActivityComponent } from '../ActivityComponent'
import type { ActivityModel } from '../ActivityModel'
import { createFormulaRichText } from '../activityText'
import { ActivityItemComponent } from '../item/ActivityItemComponent'
import { getActivityTemplate } from '../kinds/activityTemplates'
import { choiceFrameTransform } from './choiceFrameTransform'
import type { FrameTransform } from './frameData'
import { groupCompetitionFrameTransform } from './groupCompetitionFrameTransform'
import { judgeFrameTransform } from './judgeFrameTransform'

/** What the page of the activity gets, under the names that the template has for its ids. Rows are lists of values. */
async function dataFor(transform: FrameTransform, key: string, fields: SaveRecord, items: SaveRecord[] = []) {
  const kernel = testKernel({ components: [ActivityComponent, ActivityItemComponent] })
  const slideService = kernel.get(ISlideService)
  slideService.addExtensions([{ _type: 'Activity', key, ...fields }])
  for (const item of items) kernel.addElement({ _type: 'ActivityItem', ...item })
  const [activity] = slideService.getExtensionsByType('Activity') as ActivityModel[]
  const template = getActivityTemplate(key)!
  const { tables, lists, variables, ...others } = await transform(activity, template)

  const names = new Map(Object.entries(template).map(([name, id]) => [id as string, name]))
  const slots = Object.entries({ ...tables, ...lists, ...variables }).map(([id, slot]: [string, any]) => {
    const content = slot.data?.map((row: any) => row.cells?.map(({ val }: any) => val) ?? row.val ?? row) ?? slot.val
    return [names.get(id), content]
  })
  return { ...Object.fromEntries(slots), ...others }
}

const text = (content: string) => createFormulaRichText({ text: content })
const formula = (mathFormula: string) => createFormulaRichText({ mathFormula })
const content = (mathML: string) => [{ _type: 'MathFormula', mathML }]

test('a choice has its options and then its question, formulas apart', async () => {
  const question = {
    title: formula('<q/>'),
    optionItems: [
      { option: text('one'), answer: false },
      { option: formula('<two/>'), answer: true },
      { option: text('') },
    ],
  }
  const config = { interval: 1500, theme: '', choiceQuestions: [question] }
  const data = await dataFor(choiceFrameTransform, 'Choice', { config, activitySetting: { index: '3' } })
  expect(data).toEqual({
    questionId: [['one', '', ' ', '', '']],
    optionImageId: [['', '<two/>', '', '', '<q/>']],
    answerId: [['0', '1', '0', '']],
    intervalId: 1.5,
    titleId: ' ',
    themeIndex: 3,
    mute: 1,
  })
})

test('a judgement has the formulas of the right statements first, and so its first player', async () => {
  const judgeItems = [
    { text: 'one', answer: true },
    { text: '公式1', answer: false, contents: content('<two/>') },
    { text: 'three', answer: true },
  ]
  const players = [
    { text: { text: 'Ann' }, resourceId: 'Material2' },
    { text: { text: 'Ben' }, resourceId: 'Material1' },
  ]
  const activitySetting = { id: 'EBDC59B6045EB21555EFF593885B235A', index: 9 }
  const fields = { config: { interval: 7000, theme: 'T', judgeItems }, activitySetting, isPlayAudio: true }
  expect(await dataFor(judgeFrameTransform, 'Judge', fields, players)).toEqual({
    questionId: [
      ['one', '1'],
      ['', '2'],
      ['three', '1'],
    ],
    optionImageId: [[''], [''], ['<two/>']],
    intervalId: [[7]],
    nameId: ['Ben', 'Ann'],
    titleId: 'T',
    themeIndex: 3,
    mute: 0,
  })
})

test('a group competition has its options as they look now', async () => {
  const picture = URL.createObjectURL(new Blob(['x'], { type: 'image/png' }))
  const options = [
    { id: 'pea', text: { text: 'Peas' } },
    { id: 'fig', text: { text: 'Figs' }, background: { source: { url: picture } } },
    { id: 'pi', text: { text: '' }, contents: content('<pi/>') },
  ]
  const items = [
    { id: 'pea', isCorrect: false, text: 'pea' },
    { id: 'fig', isCorrect: true, text: 'fig' },
    { id: 'pi', isCorrect: true, text: '' },
    { id: 'gone', isCorrect: false, text: 'gone' },
  ]
  const config = { interactiveTheme: 'Fruit', difficulty: 'Medium', items }
  expect(await dataFor(groupCompetitionFrameTransform, 'GroupCompetition', { config }, options)).toEqual({
    answerId: ['Figs', ''],
    disturbId: ['Peas', 'gone'],
    optionImageId: ['', '<pi/>', '', ''],
    bgImageId: ['data:image/png;base64,eA==', '', '', ''],
    settingId: [['Fruit', 2]],
    titleId: 'Fruit',
    starId: 2,
    themeIndex: 0,
    mute: 1,
  })
})
