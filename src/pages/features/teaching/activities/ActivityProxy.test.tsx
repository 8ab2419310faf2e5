import { expect, test, vi } from 'vitest'
import { TeachingActivityType } from '@pages/classroom'
import { click } from '@pages/ui-kit/testing/draw'
import { windowMessageChannel } from '@pages/window-system'
import { ActivityProxy } from './ActivityProxy'
import { openTestActivities } from './testing/openTestActivities'

const { teacher_broadcast, student_broadcast } = TeachingActivityType

test('another window runs activities, and is the one to ask and to tell the teacher', async () => {
  const { manager, start, tools, types, happened, store } = openTestActivities()
  tools.handle = windowMessageChannel.handle
  manager.init()
  await start(student_broadcast, ['a'])

  const creating = ActivityProxy.createActivity(teacher_broadcast, { displayMode: '2' })
  await vi.waitFor(() => expect(document.body.textContent).toContain('若开启，当前的学生演示将自动结束'))
  click('确 定')
  expect(await creating).toBe(teacher_broadcast)
  await ActivityProxy.startActivity(teacher_broadcast)
  await vi.waitFor(() => expect(document.body.textContent).toContain('教师广播已开启'))
  expect(types()).toEqual([teacher_broadcast])
  expect(await ActivityProxy.existActivity(teacher_broadcast)).toBe(true)

  await ActivityProxy.updateActivityData(teacher_broadcast, { displayMode: '1' })
  expect(store.get().teachingActivityStates[0].data).toEqual({ displayMode: '1' })
  expect(await ActivityProxy.endActivity(teacher_broadcast)).toMatchObject({ msg: '教师广播已结束' })
  expect(types()).toEqual([])
  expect(happened.filter((line) => /^(ask|toast)/.test(line))).toEqual([])
  manager.destroy()
})
