import { randomUUID } from 'node:crypto'
import type { IotLinks } from '../iotLinks'
import type { Teaching } from './state'

/**
 * Two teachers may begin to teach the same class. Then the cloud asks one after the other whether to give it up, the
 * earlier one first. Their clients end the class themselves, also when nobody answers.
 */
export class TakeOvers {
  /** By the uid of the question. */
  private readonly asked = new Map<string, { keeper: Teaching; other: Teaching }>()

  constructor(
    private readonly iot: IotLinks,
    /** Ends a class whose computer is gone. */
    private readonly end: (teachingUid: string) => void,
  ) {}

  async ask(keeper: Teaching, other: Teaching) {
    const applyUid = randomUUID()
    this.asked.set(applyUid, { keeper, other })
    const isHeard = await this.iot.send(keeper.teachingClientId, 'thing.service.applyTeaching', { applyUid })
    if (isHeard) return
    this.asked.delete(applyUid)
    this.end(keeper.teachingUid)
  }

  answer(applyUid: string, givesUp: boolean) {
    const question = this.asked.get(applyUid)
    this.asked.delete(applyUid)
    if (question && !givesUp) void this.ask(question.other, question.keeper)
  }

  /** When one of the two ends the class, the other needn't answer any more. */
  handleEnd(teachingUid: string) {
    for (const [applyUid, { keeper, other }] of this.asked) {
      if (![keeper, other].some((teaching) => teaching.teachingUid === teachingUid)) continue
      this.asked.delete(applyUid)
      if (other.teachingUid === teachingUid) {
        void this.iot.send(keeper.teachingClientId, 'thing.service.cancelApplyTeaching')
      }
    }
  }
}
