import type { MessagingDevice } from '@shared/channels/ykr'
import type { Logger } from '@shared/logger'
import { isStudentMethod, parseStudentMessage, type StudentMessage } from '@shared/studentMessages'

/** In characters. More than any student says in class, even with a long list of homework. */
const mostAtOnce = 1_000_000
const morePerSecond = 20_000
/** Each message makes work, however short it is. */
const leastCost = 500
/** Kept for what matters: the progress of a transfer may be told hundreds of times a second. */
const notForProgress = mostAtOnce / 2

/**
 * Lets only those messages of student devices through that pages can take as they are, and of each device only so many
 * that the others are heard, too.
 */
export class StudentGate {
  /** Each kind of fault of a device stands in the log once, however often it comes. */
  private readonly logged = new Set<string>()
  /** What each device may still say at once. */
  private readonly allowances = new Map<string, { characters: number; at: number }>()

  constructor(private readonly logger: Pick<Logger, 'error'>) {}

  /** `param` is what the classroom service pushes: the message, and beside it who has sent it. */
  admit(param: any, characters: number): { data: StudentMessage; student: MessagingDevice } | undefined {
    const { data, student } = param ?? {}
    const teachingDeviceUid = student?.teachingDeviceUid
    if (typeof teachingDeviceUid !== 'string' || !teachingDeviceUid) return undefined
    try {
      const reserve = String(data?.method).endsWith('Progress') ? notForProgress : 0
      if (!this.allows(teachingDeviceUid, characters + leastCost, reserve)) throw new Error('The device says too much.')
      return { data: parseStudentMessage(data), student }
    } catch (error) {
      this.log(teachingDeviceUid, data?.method, error as Error)
      return undefined
    }
  }

  private allows(teachingDeviceUid: string, cost: number, reserve: number) {
    const now = performance.now()
    const { characters, at } = this.allowances.get(teachingDeviceUid) ?? { characters: mostAtOnce, at: now }
    const allowed = Math.min(mostAtOnce, characters + ((now - at) / 1000) * morePerSecond)
    const isAllowed = cost <= allowed - reserve
    this.allowances.set(teachingDeviceUid, { characters: isAllowed ? allowed - cost : allowed, at: now })
    return isAllowed
  }

  private log(teachingDeviceUid: string, method: unknown, { message }: Error) {
    const name = isStudentMethod(method) ? method : 'unknown'
    const fault = `${teachingDeviceUid} ${name}`
    if (this.logged.has(fault)) return
    this.logged.add(fault)
    // It names every place that is wrong.
    this.logger.error('dropped a student message', teachingDeviceUid, name, message.slice(0, 1000))
  }
}
