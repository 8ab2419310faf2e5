import type { Unsubscribe } from '../exposed'
import type { ChannelContract } from './channelContract'

/** An application message between the teacher and student devices. */
export interface StudentMessage {
  method: string
  params: any
}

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
  onReceiveStudentNotify(handler: (message: StudentMessage, student: MessagingDevice) => void): Unsubscribe
  onReceiveTeacherNotify(handler: (message: StudentMessage, student: MessagingDevice) => void): Unsubscribe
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
