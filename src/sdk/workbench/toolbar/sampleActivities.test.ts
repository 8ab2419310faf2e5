import { expect, test } from 'vitest'
import { createSampleActivity, sampleActivities } from './sampleActivities'

const sample = (name: string) => createSampleActivity(sampleActivities.find((one) => one.name === name)!)

test('the sentence with gaps reads as something, or the player leaves it out', () => {
  const [sentence] = sample('选词填空').items
  expect(sentence).toMatchObject({ text: { text: '床前明月光，疑是地上霜。' } })
})

test('containers of a match say where they take their answers', () => {
  const { activity, items } = sample('知识配对')
  const { resources } = activity.activitySetting as { resources: { hotspotInfo: { relativeOffset: number } }[] }
  const { relativeOffset } = resources[0].hotspotInfo
  expect(relativeOffset).toBeGreaterThan(309)
  expect(relativeOffset * 0.668).toBeLessThan(Number(items[0].width))
})
