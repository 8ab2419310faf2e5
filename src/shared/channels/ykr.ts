import type { Unsubscribe } from '../exposed'
import type { StudentMessage } from '../studentMessages'
import type { ChannelContract } from './channelContract'

/** What a teacher's computer says to this one. */
export interface TeacherMessage {
  method: string
  params: any
}

/** Who speaks, as the classroom service knows it. */
export interface MessagingDevice {
  teachingDeviceUid: string
  [field: string]: unknown
}

export interface YkrCommands {
  forwardToStudent(method: string, teachingDeviceUids: string[], params: unknown): Promise<any>
  start(): void
  close(): void
  openApp(name: string): void
  forwardToTeacher(method: string, teachingDeviceUid: string, params: unknown): void
  /** Hears only what students may say, in its right form. Whether this student may say it now is the handler's question. */
  onReceiveStudentNotify(handler: (message: StudentMessage, student: MessagingDevice) => void): Unsubscribe
  onReceiveTeacherNotify(handler: (message: TeacherMessage, student: MessagingDevice) => void): Unsubscribe
}

export const ykrChannel: ChannelContract<YkrCommands> = {
  name: 'ykr',
  commands: {
    forwardToStudent: 'invoke',
    start: 'call',
    close: 'call',
    openApp: 'call',
    forwardToTeacher: 'call',
    onReceiveStudentNotify: 'listen',
    onReceiveTeacherNotify: 'listen',
  },
}
