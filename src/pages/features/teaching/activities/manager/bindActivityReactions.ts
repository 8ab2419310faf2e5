import {
  getHomeworkFinishId,
  getHomeworkNoticeId,
  type TeachingActivityMember,
  TeachingActivityType,
  TeachingNoticeType,
} from '@pages/classroom'
import type { ActivityManager } from '../activityManager'
import type { ActivityTools } from '../activityTools'
import { toUids } from '../memberLists'
import type { TeachingActivity } from '../teachingActivity'

const {
  student_broadcast,
  teacher_broadcast,
  take_over_teacher,
  homework,
  black_screen,
  lesson_activity,
  mute,
  remoteControl,
} = TeachingActivityType

const startReports: Partial<Record<TeachingActivityType, string>> = {
  [black_screen]: 'black_screen',
  [lesson_activity]: 'VX_activity',
  [mute]: 'mute_all',
  [student_broadcast]: 's_broadcast',
  [teacher_broadcast]: 't_broadcast',
  [homework]: 'collect_assignments',
}

const minimizeAfterMs = 100

/** What else changes in the app with the activities. */
export function bindActivityReactions(
  { emitter, getActivity }: Pick<ActivityManager, 'emitter' | 'getActivity'>,
  tools: ActivityTools,
) {
  const { store, mervik } = tools

  const mark = (action: 'join' | 'exit', members: TeachingActivityMember[], activity: TeachingActivity) =>
    store.get().updateDeviceTeachingType(toUids(members), action, activity.getType())
  emitter.on('end', (activity) => mark('exit', activity.getMemberList(), activity))
  emitter.on('startRecover', () => store.get().clearDeviceTeachingType())
  emitter.on('updateMembers', ({ activity, joinList, exitList }) => {
    mark('join', joinList, activity)
    mark('exit', exitList, activity)
  })
  emitter.on('backActivity', ({ activity, members }) => mark('join', members, activity))

  const on = (event: 'start' | 'end', type: TeachingActivityType, react: (activity: TeachingActivity) => void) =>
    emitter.on(event, (activity) => {
      if (activity.getType() === type) react(activity)
    })

  // The broadcast shows the teacher's screen, so the toolbar stands in for the main window.
  on('start', teacher_broadcast, () => tools.showTeachingToolbar())
  on('end', teacher_broadcast, () => {
    tools.closeTeachingWindows({ classGoesOn: true })
    tools.clearScreenRecords()
  })
  emitter.on('backActivity', ({ activity }) => {
    if (activity.getType() === teacher_broadcast) tools.showTeachingToolbar(true)
  })

  on('start', take_over_teacher, () => {
    if (tools.mainWindow()?.isFullScreen()) tools.closeFullscreenPreview()
    tools.tellEverywhere('学生已成功接管教师机', { type: 'success', duration: 3000 })
    setTimeout(() => tools.mainWindow()?.minimize(), minimizeAfterMs)
  })

  on('start', homework, () => {
    const { removeTeachingNotice, pushTeachingNotice } = store.get()
    removeTeachingNotice(getHomeworkFinishId())
    const type = TeachingNoticeType.homework
    pushTeachingNotice({ id: getHomeworkNoticeId(), message: '作业收取中', type, noClosed: true })
  })
  on('end', homework, (activity) => {
    const { removeTeachingNotice, pushTeachingNotice } = store.get()
    removeTeachingNotice(getHomeworkNoticeId())
    if (!activity.getState().startTime) return // Nothing was collected.
    const type = TeachingNoticeType.homeworkWithFinished
    pushTeachingNotice({ id: getHomeworkFinishId(), message: '作业收取结束，可前往作业空间查看', type })
  })

  emitter.on('start', (activity) => {
    const report = startReports[activity.getType()]
    if (report) mervik.push(report, {})
  })

  // Both show a student's screen large.
  on('end', student_broadcast, () => {
    if (!getActivity(remoteControl)) tools.closeFullscreenPreview()
  })
  on('end', remoteControl, () => {
    if (!getActivity(student_broadcast)) tools.closeFullscreenPreview()
  })
}
