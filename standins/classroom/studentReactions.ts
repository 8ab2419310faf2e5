/*
 * Plays the student app: a table from method name to what a student does on receiving it. The
 * caller looks up the forwarded method and hands over its params with the context of one device.
 * Reactions read that device from `devices`, wait on its timers where an answer takes time, and
 * reply through `tell`. The tables for discussions, exams and raised hands are spread into the
 * same object, so a name that occurs twice keeps its later entry.
 */
import { peerFile } from '../peerFiles'
import { students } from '../school'
import { discussionReactions } from './discussionReactions'
import { examReactions } from './examReactions'
import { handReactions } from './handReactions'
import type { StudentDevices } from './studentDevices'

export interface StudentContext {
  teachingDeviceUid: string
  devices: StudentDevices
  /** Sends a message of this student to the teacher. */
  tell(method: string, params: unknown): void
}

/** Students don't all answer at once. */
const answerTimeMs = (seat: number) => 800 + ((seat * 7) % 12) * 400

/** What the student app does with messages that the teacher forwards to it. All others are only recorded. */
export const studentReactions: Record<string, (params: any, context: StudentContext) => void> = {
  'teacher.snapshot.save': async (_, { devices, teachingDeviceUid, tell }) => {
    const { device, seated } = devices.find(teachingDeviceUid)!
    // Leaves the 17 digits of the ISO time, down to milliseconds, so snapshots taken at different
    // moments get different names.
    const time = new Date().toISOString().replaceAll(/\D/g, '')
    const name = `${seated?.studentName ?? device.deviceName}-${time}`
    tell('student.snapshot.save.success', await peerFile('snapshot', String(device.student ?? students.length), name))
  },

  'student.remoteControl.shutdown': (params, { devices, teachingDeviceUid }) =>
    devices.after((params?.delay ?? 0) * 1000, () => devices.change(teachingDeviceUid, { power: 'off' })),

  'student.classroom.interaction.start': ({ interactionUid, options }, context) => {
    const found = context.devices.find(context.teachingDeviceUid)
    if (!found?.seated) return
    const { studentUid, studentName } = found.seated
    // A device without a usual student counts as seat 0. Seat 1 takes the second option after 800
    // + 7 * 400 = 3600 ms, seat 2 takes both after 1600 ms.
    const seat = found.device.student ?? 0
    const [first, second] = options
    // Most take the first option, some the second, and a few both.
    const answer = seat % 4 === 1 ? [second] : seat % 6 === 2 ? [first, second] : [first]
    context.devices.after(answerTimeMs(seat), () =>
      context.tell('student.classroom.interaction.notifySubmitAnswer', {
        interactionUid,
        studentUid,
        studentName,
        answer,
      }),
    )
  },

  ...discussionReactions,
  ...examReactions,
  ...handReactions,

  'teacher.remoteControl.clipboard.receive': (_, { devices, tell }) =>
    devices.after(300, () => tell('student.remoteControl.clipboard.receiveSuccess', null)),
  'teacher.remoteControl.clipboard.requestSync': (_, { devices, teachingDeviceUid, tell }) => {
    const device = devices.find(teachingDeviceUid)
    if (!device?.copied) return
    tell('student.remoteControl.clipboard.receive', { type: 'text', data: { text: device.copied } })
    // Forgotten once told, so the next request stays unanswered until something new is copied.
    device.copied = undefined
  },
}
