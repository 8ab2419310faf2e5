import { LoggerClient } from '@pages/channels'
import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { askInClass } from '@pages/features/shared'
import type { LessonActivityData } from '@pages/features/teaching/activities/kinds/classwork/LessonActivity'
import { ActivityProxy } from '@pages/features/teaching/activities/ActivityProxy'
import { showMessage } from '@pages/ui-kit'

const { lesson_activity, offline } = TeachingActivityType

/** Students need the network to answer. False: they stay without it. */
async function ensureNetwork() {
  if (!(await ActivityProxy.existActivity(offline, TeachingActivityStatus.ing))) return true
  const agrees = await askInClass({
    title: '学生参与课堂活动需联网，确认让所有学生设备联网?',
    okText: '确 定',
    cancelText: '取 消',
    mask: true,
  })
  if (agrees) await ActivityProxy.endActivity(offline)
  return agrees
}

async function start(data: LessonActivityData) {
  if (!(await ensureNetwork())) return
  if (await ActivityProxy.createActivity(lesson_activity, data)) await ActivityProxy.startActivity(lesson_activity)
}

async function end() {
  const result = await ActivityProxy.endActivity(lesson_activity)
  if (result) showMessage(result)
}

/** What goes wrong with an activity, its manager tells the teacher. */
const logFailure = (error: unknown) => LoggerClient.error('lessonActivity', error)

/** Hands the slide to the students' devices, and takes it back. */
export const useLessonActivityControl = (data: LessonActivityData) => ({
  startLessonActivity: () => start(data).catch(logFailure),
  endLessonActivity: () => end().catch(logFailure),
})
