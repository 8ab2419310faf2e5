import type { MessagingDevice } from '@shared/channels/ykr'
import type { Logger } from '@shared/logger'
import { isStudentMethod, parseStudentMessage, type StudentMessage } from '@shared/studentMessages'

/** Lets only those messages of student devices through that pages can take as they are. */
export class StudentGate {
  /** Each kind of fault of a device stands in the log once, however often it comes. */
  private readonly logged = new Set<string>()

  constructor(private readonly logger: Pick<Logger, 'error'>) {}

  /** `param` is what the classroom service pushes: the message, and beside it who has sent it. */
  admit(param: any): { message: StudentMessage; student: MessagingDevice } | undefined {
    const { data, student } = param ?? {}
    if (typeof student?.teachingDeviceUid !== 'string' || !student.teachingDeviceUid) return undefined
    try {
      return { message: parseStudentMessage(data), student }
    } catch (error) {
      this.log(student.teachingDeviceUid, data?.method, error as Error)
      return undefined
    }
  }

  private log(teachingDeviceUid: string, method: unknown, { message }: Error) {
    const name = isStudentMethod(method) ? method : 'unknown'
    const fault = `${teachingDeviceUid} ${name}`
    if (this.logged.has(fault)) return
    this.logged.add(fault)
    this.logger.error('dropped a student message', teachingDeviceUid, name, message)
  }
}
