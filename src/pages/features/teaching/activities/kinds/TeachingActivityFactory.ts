import { TeachingActivityType } from '@pages/classroom'
import type { ActivityTools } from '../activityTools'
import type { InitialActivityState, TeachingActivity } from '../teachingActivity'
import { FaceTime } from './broadcasts/FaceTime'
import { StudentDemonstration } from './broadcasts/StudentDemonstration'
import { TakeOver } from './broadcasts/TakeOver'
import { TeacherBroadcast } from './broadcasts/TeacherBroadcast'
import { HomeworkCollection } from './classwork/HomeworkCollection'
import { LessonActivity } from './classwork/LessonActivity'
import { BlackScreen } from './device-control/BlackScreen'
import { HandsUp } from './device-control/HandsUp'
import { Mute } from './device-control/Mute'
import { NetworkCut } from './device-control/NetworkCut'
import { RemoteControl } from './device-control/RemoteControl'

type ActivityKind = new (tools: ActivityTools, initial?: InitialActivityState) => TeachingActivity

const activityKinds: Record<TeachingActivityType, ActivityKind | undefined> = {
  [TeachingActivityType.student_broadcast]: StudentDemonstration,
  [TeachingActivityType.teacher_broadcast]: TeacherBroadcast,
  [TeachingActivityType.black_screen]: BlackScreen,
  [TeachingActivityType.homework]: HomeworkCollection,
  [TeachingActivityType.lesson_activity]: LessonActivity,
  [TeachingActivityType.mute]: Mute,
  [TeachingActivityType.remoteControl]: RemoteControl,
  [TeachingActivityType.handsUp]: HandsUp,
  [TeachingActivityType.take_over_teacher]: TakeOver,
  [TeachingActivityType.offline]: NetworkCut,
  [TeachingActivityType.faceTime]: FaceTime,
  /** Their pages run them. */
  [TeachingActivityType.exams]: undefined,
}

export const TeachingActivityFactory = {
  create(
    type: TeachingActivityType,
    tools: ActivityTools,
    initial?: InitialActivityState,
  ): TeachingActivity | undefined {
    const Kind = activityKinds[type]
    return Kind && new Kind(tools, initial)
  },
}
