import { expect, test } from 'vitest'
import { activityForms, missingIn } from './activityForms'
import { createActivity } from './createActivity'

const formOf = (name: string) => activityForms.find((form) => form.name === name)!
const sample = (name: string) => createActivity(formOf(name), formOf(name).sample)

test('the sentence with gaps reads as something, or the player leaves it out', () => {
  const [sentence] = sample('选词填空').items
  expect(sentence).toMatchObject({ text: { text: '床前明月光，疑是地上霜。' } })
})

test('containers of a match say and show where they take their answers', () => {
  const { activity, items } = sample('知识配对')
  const { resources } = activity.activitySetting as { resources: { hotspotInfo: { relativeOffset: number } }[] }
  const { relativeOffset } = resources[0].hotspotInfo
  expect(relativeOffset).toBeGreaterThan(309)
  const end = relativeOffset * 0.668
  expect(end).toBeLessThan(Number(items[0].width))
  const frame = items.find(({ _type }) => _type === 'Shape')!
  const overlap = Number(frame.x) + Number(frame.width) - Number(items[0].x) - end
  expect(overlap).toBeGreaterThan(0)
  expect(overlap).toBeLessThan(10)
})

test('answers that fill several rows stay on the slide, below their groups', () => {
  const right = Array.from({ length: 8 }, (_, index) => `答案${index}`)
  const row = { text: '分类', right, wrong: [] }
  const { items } = createActivity(formOf('趣味分类'), { rows: [row, row], extras: [] })
  const [group, , ...answers] = items.map(({ y, height }) => ({ top: Number(y), bottom: Number(y) + Number(height) }))
  expect(Math.min(...answers.map(({ top }) => top))).toBeGreaterThan(group.bottom)
  expect(Math.max(...answers.map(({ bottom }) => bottom))).toBeLessThan(720)
})

for (const { name, sample: content } of activityForms)
  test(`the sample of ${name} can be played, an empty one not`, () => {
    expect(missingIn(formOf(name), content)).toBeUndefined()
    const empty = { text: '', right: [], wrong: [] }
    expect(missingIn(formOf(name), { rows: [empty], extras: [] })).toBeTruthy()
  })

for (const name of ['判断对错', '趣味选择'])
  test(`the order of the answers of ${name} gives nothing away`, () => {
    const answers = Array.from({ length: 40 }, (_, index) => String(index))
    const rows = [{ text: '', right: answers, wrong: answers }]
    const [{ materials }] = formOf(name).toData({ rows, extras: [] }).containers!
    const rightOnes = materials!.slice(0, 40).filter(({ type }) => type)
    expect(rightOnes.length).toBeLessThan(40)
  })
