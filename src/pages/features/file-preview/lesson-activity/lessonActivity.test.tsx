import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { IotClient } from '@pages/channels'
import { type InClassInfo, TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { ActivityProxy } from '@pages/features/teaching/activities/ActivityProxy'
import { GatewayClient } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { LessonActivityPanel } from './LessonActivityPanel'

const { lesson_activity, offline } = TeachingActivityType
const students = [{ studentUid: 'a', studentName: '陈一诺', studentCode: '' }]

let happened: string[]
beforeEach(() => {
  happened = []
  GlobalStore.set({
    inClassInfo: { students } as InClassInfo,
    teachingActivityStates: [],
    teachingActivityLeading: { lessonActivity: false },
  })
  vi.spyOn(ActivityProxy, 'existActivity').mockResolvedValue(false)
  vi.spyOn(ActivityProxy, 'createActivity').mockImplementation(async (type) => type)
  vi.spyOn(ActivityProxy, 'startActivity').mockImplementation(async (type) => void happened.push(`start ${type}`))
  vi.spyOn(ActivityProxy, 'endActivity').mockImplementation(async (type) => void happened.push(`end ${type}`))
})
afterEach(() => {
  vi.restoreAllMocks()
  GlobalStore.set({ inClassInfo: null, teachingActivityStates: [] })
})

const panel = (activityType: string) => (
  <LessonActivityPanel data={{ cwId: 'c', version: '1', slideIndex: 0, slideId: 's', activityType }} />
)

test('slides that students can’t play are refused', async () => {
  draw(panel('Judge'))
  click('全员参与')
  await vi.waitFor(() => expect(document.body.textContent).toContain('暂不支持该课堂活动'))
  expect(happened).toEqual([])
})

test('the first activity is explained, until the teacher starts one', async () => {
  GlobalStore.set({ teachingActivityLeading: { lessonActivity: true } })
  draw(panel('Classify'))
  click('全员参与')
  click('关闭')
  expect(() => find('开始答题')).toThrow()
  click('全员参与')
  click('开始答题')
  await vi.waitFor(() => expect(happened).toEqual([`start ${lesson_activity}`]))
  click('全员参与')
  await vi.waitFor(() => expect(happened).toHaveLength(2))
})

test('students without a network get it back first, if the teacher agrees', async () => {
  vi.mocked(ActivityProxy.existActivity).mockResolvedValue(true)
  draw(panel('TextMatch'))
  click('全员参与')
  await vi.waitFor(() => find('取 消'))
  click('取 消')
  click('全员参与')
  await vi.waitFor(() => find('确 定'))
  click('确 定')
  await vi.waitFor(() => expect(happened).toEqual([`end ${offline}`, `start ${lesson_activity}`]))
})

test('answers are fetched as they come in, but not for each student', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  let notice = (_params: object) => {}
  vi.spyOn(IotClient, 'onPull').mockImplementation((_method, listener) => ((notice = listener as never), () => {}))
  const fetched: unknown[] = []
  vi.spyOn(GatewayClient, 'get').mockImplementation(async (_path, params) => {
    fetched.push(params)
    return [
      { questDataType: 1, answerResVOStr: '{}', answerUserId: 'a', innerCorrectRate: 0.8, answerDurationMS: 9500 },
    ]
  })
  const status = TeachingActivityStatus.ing
  GlobalStore.set({ teachingActivityStates: [{ type: lesson_activity, status, memberList: [] }] })
  draw(panel('Classify'))
  expect(document.body.textContent).toContain('学生答题中...')
  for (const questUid of ['1', '2', '3']) notice({ questUid })
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  expect(fetched).toEqual([{ questUid: '1' }, { questUid: '3' }])
  await vi.waitFor(() => expect(document.body.textContent).toMatch(/完成人数：1.*陈一诺80%9s/))
})
