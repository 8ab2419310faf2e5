/*
 * Checks the path from form content through createActivity to the records of a slide, and back
 * through readQuestions and correctQuestions. The layout tests compare boxes and font sizes, so
 * they depend on the constants in createActivity and on the widths that fittingFontSize estimates.
 * Forms are looked up by their Chinese names. Where a test needs a stored config of its own, it
 * feeds activityCreator directly with partial data, cast to never.
 */
import { expect, test } from 'vitest'
import { activityCreator } from '../../../elements/activity/create/activityCreator'
import type { ChoiceActivityConfig, JudgeConfig } from '../../../elements/activity/records/activityRecords'
import type { RichText } from '../../../text-layer/RichText'
import { activityForms, missingIn } from './activityForms'
import { correctQuestions } from './correctQuestions'
import { createActivity } from './createActivity'
import { fittingFontSize } from './fittingFontSize'
import { readQuestions } from './readQuestions'

/**
 * A name that activityForms lacks gives undefined, which `!` hides from the compiler, so a renamed
 * form shows up only at run time.
 */
const formOf = (name: string) => activityForms.find((form) => form.name === name)!
const sample = (name: string) => createActivity(formOf(name), formOf(name).sample)

test('sentences with gaps read as something, or the player leaves them out, and each has its own line', () => {
  const rows = ['床前[明月]光', '疑是[地上]霜'].map((text) => ({ text, right: [], wrong: [] }))
  const { text } = createActivity(formOf('选词填空'), { rows, extras: [] }).items[0] as { text: RichText }
  expect(text.text).toBe('床前明月光\n疑是地上霜')
  // Each line but the last ends in a run of its own with the line break, which textWithGaps adds;
  // the brackets of the gaps are gone.
  const lines = text.textLines.map(({ textRuns }) => textRuns.map((run) => run.text).join(''))
  expect(lines).toEqual(['床前明月光\r\n', '疑是地上霜'])
})

test('containers of a match say and show where they take their answers', () => {
  const { activity, items } = sample('知识配对')
  const { resources } = activity.activitySetting as { resources: { hotspotInfo: { relativeOffset: number } }[] }
  // Undoes the division by skinScale in matchResource, so the two must change together. The result
  // is about 1113, which is ANSWER_RIGHT.
  const end = resources[0].hotspotInfo.relativeOffset * 0.668
  const [box, frame] = ['ActivityItem', 'Shape'].map((type) => items.find(({ _type }) => _type === type)!)
  // Beside the question, where its text ends.
  expect(end - 309).toBeGreaterThan(Number(box.width))
  // The frame ends at 80 + 1113 - 273 + 279 = 1199, which is 1119 from the box's left edge, so it
  // reaches 6 px beyond the answer.
  const overlap = Number(frame.x) + Number(frame.width) - Number(box.x) - end
  expect(overlap).toBeGreaterThan(0)
  expect(overlap).toBeLessThan(10)
})

for (const { name, questions, answers } of [
  { name: '趣味分类', questions: 2, answers: 8 },
  { name: '趣味分类', questions: 4, answers: 8 },
  { name: '知识配对', questions: 4, answers: 1 },
])
  test(`${questions * answers} answers and more of ${name} stay on the slide, below what they are for`, () => {
    const words = (count: number) => Array.from({ length: count }, (_, index) => `答案${index}`)
    const row = { text: '问题', right: words(answers), wrong: [] }
    // Extras come on top of the answers, so the first case has 24 cards in six rows. At full
    // height they would need 480 px, but only 400 lie between 230 and 630.
    const { items } = createActivity(formOf(name), { rows: Array(questions).fill(row), extras: words(8) })
    const boxes = (type: string) =>
      items
        .filter(({ resourceId }) => resourceId === type)
        .map(({ y, height }) => ({ top: Number(y), height: Number(height), bottom: Number(y) + Number(height) }))
    const [groups, cards] = [boxes('Container'), boxes('Material1')]
    expect(Math.min(...groups.map(({ height }) => height))).toBeGreaterThan(80)
    expect(Math.min(...cards.map(({ top }) => top))).toBeGreaterThan(Math.max(...groups.map(({ bottom }) => bottom)))
    expect(Math.max(...cards.map(({ bottom }) => bottom))).toBeLessThan(720)
  })

test('long answers are written smaller, so that their cards hold them', () => {
  const right = ['排队', '在公共汽车上给老人和小孩让座位']
  const { items } = createActivity(formOf('趣味分类'), { rows: [{ text: '有礼貌', right, wrong: [] }], extras: [] })
  // The long answer has 15 letters. At size 30 two lines are 2 * 30 * 1.15 = 69 high, more than a
  // card's 67; at 29 they take 66.7, and 247 / 29 still leaves room for eight letters a line.
  const [short, long] = items
    .filter(({ resourceId }) => resourceId === 'Material1')
    .map(({ text }) => (text as RichText).textLines[0].textRuns[0].fontSize!)
  expect(short).toBe(32)
  // Two lines of eight.
  expect([long * 8 < 247, long * 2 < 67]).toEqual([true, true])
})

test('a long text with gaps becomes smaller, together with its answers', () => {
  const text = '小草从地里[探出]头来，柳树[抽出]新芽，燕子从南方[飞回]来，孩子们在田野里[奔跑]。'
  const contentOf = (count: number) => ({ rows: Array(count).fill({ text, right: [], wrong: [] }), extras: [] })
  const [one, four] = [1, 4].map((count) => {
    // The box with the sentences comes first and the cards follow, so the first two items show
    // both sizes and the gap between them.
    const [box, card] = createActivity(formOf('选词填空'), contentOf(count)).items
    const { fontSize } = (box.text as RichText).textLines[0].textRuns[0]
    expect(Number(box.y) + Number(box.height)).toBeLessThan(Number(card.y))
    return { fontSize, cardWidth: Number(card.width) }
  })
  expect(one).toEqual({ fontSize: 40, cardWidth: 267 })
  expect(four.fontSize).toBeLessThan(30)
  // gapFilling uses one scale for letters and card widths, so both shrink by the same ratio.
  expect(four.cardWidth / one.cardWidth).toBeCloseTo(four.fontSize! / 40)
})

test('Latin letters take less room than Chinese ones', () => {
  // Both texts have 12 characters, but at 0.6 a letter the Latin one is 7.2 wide and fits on one
  // line at size 27, while the Chinese one needs two lines at 17.
  const sizeOf = (text: string) => fittingFontSize(text, { width: 200, height: 40 }, 40)
  expect(sizeOf('The lazy dog')).toBeGreaterThan(sizeOf('那只敏捷的棕色狐狸跳过狗'))
})

for (const { name, sample: content } of activityForms)
  test(`the sample of ${name} can be played, an empty one not`, () => {
    expect(missingIn(formOf(name), content)).toBeUndefined()
    const empty = { text: '', right: [], wrong: [] }
    expect(missingIn(formOf(name), { rows: [empty], extras: [] })).toBeTruthy()
  })

test('of several sentences, one needs gaps', () => {
  const problem = (...texts: string[]) =>
    missingIn(formOf('选词填空'), { rows: texts.map((text) => ({ text, right: [], wrong: [] })), extras: [] })
  expect([problem('填一填：', '床前[明月]光'), problem('填一填：')]).toEqual([undefined, expect.any(String)])
})

test('the questions of contests can be read again for correction, unless they have formulas', () => {
  for (const name of ['判断对错', '趣味选择'])
    expect(readQuestions(sample(name).activity.config)).toMatchObject(formOf(name).sample)
  expect(readQuestions(sample('趣味分类').activity.config)).toBeUndefined()
  const materials = [{ mathFormula: '<math/>', type: true }]
  // One formula among the answers is enough for readQuestions to give up on the whole config.
  const formulas = (['Judge', 'Choice'] as const).map((key) =>
    readQuestions(
      activityCreator({ activitySetting: { key }, config: { key, containers: [{ materials }] } } as never).config,
    ),
  )
  expect(formulas).toEqual([undefined, undefined])
})

test('corrected questions keep the order of their answers, and all that nobody changed', () => {
  const materials = ['三个', '四', '五个', '都不是'].map((text) => ({ text, type: text === '四' }))
  const containers = [
    { text: '几个季节？', materials },
    { text: '几天？', materials },
  ]
  const choice = activityCreator({ config: { key: 'Choice', containers } } as never).config as ChoiceActivityConfig
  const judge = activityCreator({ config: { key: 'Judge', containers: [{ materials }] } } as never)
    .config as JudgeConfig
  const correction = { right: ['四个'], wrong: ['三个', '都不是'] }

  // readQuestions puts the stored question on each row. Without it correctQuestion would make the
  // title anew, and the toBe below, which asks for the same object, would fail.
  const [first, second] = readQuestions(choice)!.rows
  const corrected = correctQuestions(choice, [{ ...first, ...correction }, second]) as ChoiceActivityConfig
  const [{ title, optionItems }, other] = corrected.choiceQuestions
  expect(optionItems.map(({ option }) => option!.text)).toEqual(['三个', '四个', '都不是'])
  expect(optionItems.map(({ answer }) => answer)).toEqual([false, true, false])
  expect(title).toBe(choice.choiceQuestions[0].title)
  expect(other).toEqual(choice.choiceQuestions[1])

  const { judgeItems } = correctQuestions(judge, [{ text: '', ...correction }]) as JudgeConfig
  // 五个 is gone and no new wrong answer replaces it, so the last stored item moves up to third
  // place.
  expect(judgeItems).toMatchObject([judge.judgeItems[0], { text: '四个', answer: true }, judge.judgeItems[3]])
})

test('a question has no more options than the game shows', () => {
  const options = (count: number) => Array.from({ length: count }, (_, index) => String(index))
  const problem = (count: number) =>
    missingIn(formOf('趣味选择'), { rows: [{ text: '几？', right: ['9'], wrong: options(count) }], extras: [] })
  // Together with the right one, three wrong options make four, which pass, and four make five,
  // which don't.
  expect([problem(3), problem(4)]).toEqual([undefined, expect.stringContaining('四个选项')])
})

for (const name of ['判断对错', '趣味选择'])
  test(`the order of the answers of ${name} gives nothing away`, () => {
    const answers = Array.from({ length: 40 }, (_, index) => String(index))
    const rows = [{ text: '', right: answers, wrong: answers }]
    const [{ materials }] = formOf(name).toData({ rows, extras: [] }).containers!
    // Were the right answers simply put first, the first 40 of the 80 would all be right. A mixed
    // order has a vanishing chance of that.
    const rightOnes = materials!.slice(0, 40).filter(({ type }) => type)
    expect(rightOnes.length).toBeLessThan(40)
  })
