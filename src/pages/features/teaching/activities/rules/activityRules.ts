import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { findMember, membersWithout } from '../memberLists'
import type { TeachingActivity } from '../teachingActivity'

const {
  student_broadcast,
  teacher_broadcast,
  black_screen,
  homework,
  lesson_activity,
  mute,
  remoteControl,
  handsUp,
  exams,
  take_over_teacher,
  offline,
  faceTime,
} = TeachingActivityType

type Types = readonly TeachingActivityType[]

const allBut = (...excluded: TeachingActivityType[]): Types =>
  Object.values(TeachingActivityType).filter((type) => !excluded.includes(type))

const besideTeacherScreen = [black_screen, lesson_activity, handsUp, mute, offline]

/** What may be started while an activity runs. The order matters: a broadcast may follow homework, not the reverse. */
const activityCoexistTable: Record<TeachingActivityType, Types> = {
  [black_screen]: allBut(black_screen, homework),
  [mute]: allBut(mute),
  [offline]: allBut(offline, lesson_activity),
  [homework]: allBut(homework, black_screen, exams),
  [handsUp]: allBut(handsUp),
  [lesson_activity]: allBut(lesson_activity, student_broadcast, exams, offline),
  [student_broadcast]: [black_screen, mute, remoteControl, handsUp, offline],
  [teacher_broadcast]: besideTeacherScreen,
  [take_over_teacher]: besideTeacherScreen,
  [faceTime]: besideTeacherScreen,
  [remoteControl]: [mute, student_broadcast, homework, black_screen, handsUp, exams, offline],
  [exams]: [mute, remoteControl, black_screen],
}

/** What a device may join besides the activity it takes part in. Who presents may do other things than who watches. */
const activityMemberJoinTable: Record<TeachingActivityType, Types | { presenter: Types; others: Types }> = {
  ...activityCoexistTable,
  [black_screen]: [offline],
  [mute]: allBut(mute, black_screen),
  [student_broadcast]: {
    presenter: [mute, remoteControl, handsUp, offline],
    others: [black_screen, mute, handsUp, offline],
  },
  [remoteControl]: [mute, homework, lesson_activity, student_broadcast, handsUp, exams, offline],
  [exams]: [black_screen, mute, remoteControl, student_broadcast, handsUp],
}

/** They end with the app; all others go on in a class that still runs when it starts again. */
export const unrecoveredActivityTypes: Types = [lesson_activity, remoteControl, handsUp, take_over_teacher, faceTime]

/** They show one screen to the class. */
export const broadcastTypes: Types = [student_broadcast, teacher_broadcast, take_over_teacher]

export const mayRunBeside = (running: TeachingActivityType, wanted: TeachingActivityType) =>
  activityCoexistTable[running].includes(wanted)

/** Whether the device's part in a running activity lets it join another one. */
function mayMemberJoin(running: TeachingActivity, device: TeachingDevice, wanted: TeachingActivityType): boolean {
  const member = findMember(running.getMemberList(), device)
  if (!member) return true
  const row = activityMemberJoinTable[running.getType()]
  const allowed = 'presenter' in row ? (member.isUp ? row.presenter : row.others) : row
  return allowed.includes(wanted)
}

export function mayDeviceJoin(
  device: TeachingDevice,
  wanted: TeachingActivityType,
  getActivity: (type: TeachingActivityType) => TeachingActivity | undefined,
  teacherDevice: TeachingDevice | null,
): boolean {
  const { allIngTeachingTypes: types = [] } = device
  if (types.includes(wanted)) return true
  if (types.length === 0) {
    if (!teacherDevice) return true
    const members = getActivity(wanted)?.getMemberList() ?? []
    return !membersWithout(members, [teacherDevice]).some(({ isUp }) => isUp)
  }
  return types.every((type) => {
    const running = getActivity(type)
    return !running || (mayRunBeside(type, wanted) && mayMemberJoin(running, device, wanted))
  })
}
