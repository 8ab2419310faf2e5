import { peerFile } from '../peerFiles'
import type { StudentDevices } from './studentDevices'

export interface StudentContext {
  teachingDeviceUid: string
  devices: StudentDevices
  /** Sends a message of this student to the teacher. */
  tell(method: string, params: unknown): void
}

/** Students don't all answer at once. */
const answerTimeMs = (context: StudentContext) => {
  const seat = context.devices.find(context.teachingDeviceUid)?.device.student ?? 0
  return 800 + ((seat * 7) % 12) * 400
}

/** What the student app does with messages that the teacher forwards to it. All others are only recorded. */
export const studentReactions: Record<string, (params: any, context: StudentContext) => void> = {
  'teacher.snapshot.save': (_, { teachingDeviceUid, tell }) =>
    tell('student.snapshot.save.success', peerFile('snapshot', teachingDeviceUid)),

  'student.remoteControl.shutdown': (params, { devices, teachingDeviceUid }) =>
    devices.after((params?.delay ?? 0) * 1000, () => devices.change(teachingDeviceUid, { power: 'off' })),

  'student.classroom.interaction.start': ({ interactionUid, options }, context) => {
    const student = context.devices.student(context.teachingDeviceUid)
    if (!student) return
    const timeMs = answerTimeMs(context)
    const { studentUid, studentName } = student
    const answer = [options[timeMs % 3 === 0 ? 1 : 0]]
    context.devices.after(timeMs, () =>
      context.tell('student.classroom.interaction.notifySubmitAnswer', {
        interactionUid,
        studentUid,
        studentName,
        answer,
      }),
    )
  },

  'teacher.remoteControl.clipboard.receive': (_, { devices, tell }) =>
    devices.after(300, () => tell('student.remoteControl.clipboard.receiveSuccess', null)),
}
