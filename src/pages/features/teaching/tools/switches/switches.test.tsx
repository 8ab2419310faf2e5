import { flushSync } from 'react-dom'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { ActivityManager, type TeachingActivity } from '@pages/features/teaching/activities'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { openTestClass } from '../testing/openTestClass'
import { BlackScreenButton } from './BlackScreenButton'
import { BlackScreenSettingModal } from './BlackScreenSettingModal'
import { HomeworkCollectButton } from './HomeworkCollectButton'
import { StudentDemoButton } from './StudentDemoButton'
import { TeacherBroadcastButton } from './TeacherBroadcastButton'

const { black_screen, homework, offline, student_broadcast, teacher_broadcast } = TeachingActivityType
const text = () => document.body.textContent

/** Activities that are there from the start, and those that are started. */
function spyOnActivities(...running: [TeachingActivityType, TeachingActivityStatus][]) {
  const activities = running.map(([type, status]) => ({ getType: () => type, getStatus: () => status }))
  vi.spyOn(ActivityManager, 'getActivity').mockImplementation(
    (type) => activities.find((one) => one.getType() === type) as TeachingActivity | undefined,
  )
  vi.spyOn(ActivityManager, 'existActivity').mockImplementation(async (type) =>
    activities.some((one) => one.getType() === type),
  )
  vi.spyOn(ActivityManager, 'createActivity').mockResolvedValue({} as TeachingActivity)
  return {
    start: vi.spyOn(ActivityManager, 'startActivity').mockResolvedValue({ msg: '', success: true }),
    end: vi.spyOn(ActivityManager, 'endActivity').mockReturnValue({ msg: '' }),
  }
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: 1_000_000 }))
afterEach(() => void vi.useRealTimers())

test('one student at a time demonstrates', async () => {
  const { selection, select } = openTestClass()
  const { start } = spyOnActivities()
  draw(<StudentDemoButton {...selection} />)
  click('学生演示')
  await vi.waitFor(() => expect(text()).toContain('请先选择在线的学生设备'))
  select('a', 'b')
  click('学生演示')
  await vi.waitFor(() => expect(text()).toContain('仅能选择一个学生设备'))
  expect(start).not.toHaveBeenCalled()
  const [device] = select('b')
  click('学生演示')
  await vi.waitFor(() => expect(start).toHaveBeenCalledWith(student_broadcast, [device], undefined, undefined))
})

test('homework is collected over the network, which the teacher gives back first', async () => {
  openTestClass()
  const { start, end } = spyOnActivities([offline, TeachingActivityStatus.ing])
  draw(<HomeworkCollectButton origin="workspace" />)
  click('收取作业')
  await vi.waitFor(() => expect(text()).toContain('学生提交作业需联网'))
  click('取 消')
  await vi.waitFor(() => expect(text()).not.toContain('学生提交作业需联网'))
  expect([start.mock.calls, end.mock.calls]).toEqual([[], []])

  click('收取作业')
  await vi.waitFor(() => find('确 定'))
  click('确 定')
  const { teachingDevices } = GlobalStore.get()
  await vi.waitFor(() => expect(start).toHaveBeenCalledWith(homework, teachingDevices, undefined, '作业收取已开启'))
  expect(end).toHaveBeenCalledWith(offline)
})

test('an activity that is about to start can be ended only as a collection', () => {
  const { selection } = openTestClass()
  const { pending } = TeachingActivityStatus
  spyOnActivities([homework, pending], [teacher_broadcast, pending])
  const { host } = draw(
    <>
      <HomeworkCollectButton origin="teaching" />
      <TeacherBroadcastButton {...selection} />
    </>,
  )
  expect(host.textContent).toBe('结束收取教师广播')
})

test('a black screen stays with the selected devices that go offline before it starts', async () => {
  const { selection, select } = openTestClass()
  const { start } = spyOnActivities()
  const chosen = select('a')
  draw(<BlackScreenButton {...selection} />)
  click('黑屏管控')
  await vi.waitFor(() => find('确 定'))
  select()
  click('确 定')
  await vi.waitFor(() => expect(start).toHaveBeenCalledWith(black_screen, chosen, undefined, undefined))
})

test('a timed black screen gives the devices 15 seconds', async () => {
  const onConfirm = vi.fn()
  draw(<BlackScreenSettingModal onCancel={() => {}} onConfirm={onConfirm} />)
  click('确 定')
  expect(onConfirm).toHaveBeenLastCalledWith({ type: 0 })
  click('定时解锁')
  vi.setSystemTime(1_000_000 + 10 * 60_000 - 14_000)
  click('确 定')
  await vi.waitFor(() => expect(text()).toContain('解锁时间至少间隔 15s'))
  vi.setSystemTime(1_000_000 + 10 * 60_000 - 15_000)
  click('确 定')
  expect(onConfirm).toHaveBeenLastCalledWith({ type: 1, time: 1_600_000 })

  // What the dialog shows is sent, though the list of hours is still open.
  const clock = document.querySelectorAll<HTMLElement>('.ant-picker')[1]
  flushSync(() => clock.dispatchEvent(new MouseEvent('mousedown', { bubbles: true })))
  flushSync(() => clock.querySelector('input')!.click())
  const hour = await vi.waitFor(() => document.querySelector('.ant-picker-time-panel-column [data-value="23"]')!)
  flushSync(() => hour.querySelector<HTMLElement>('.ant-picker-time-panel-cell-inner')!.click())
  click('确 定')
  expect(new Date(onConfirm.mock.lastCall![0].time).getHours()).toBe(23)
})
