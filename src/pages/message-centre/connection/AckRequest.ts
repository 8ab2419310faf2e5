/*
 * Couples one request with a timer that starts at once and with the handlers for its three
 * possible ends.
 */
import { EventBus } from '@shared/registry'

/** A request that waits for its reply. The first of reply, failure and time-out ends it. */
export class AckRequest<Reply extends object, Asked> {
  private readonly events = new EventBus<{ success: Reply; fail: Reply; timeout: Asked }>()
  private readonly timer: ReturnType<typeof setTimeout>

  constructor(asked: Asked, timeoutSeconds: number) {
    this.timer = setTimeout(() => this.events.emit('timeout', asked), timeoutSeconds * 1000)
  }

  settle(outcome: 'success' | 'fail', reply: Reply) {
    // Stops the time-out from following a reply. The reverse isn't guarded here: the owner has to
    // forget a request that timed out, as NetBase does.
    clearTimeout(this.timer)
    this.events.emit(outcome, reply)
  }

  onSuccess(handler: (reply: Reply) => void) {
    this.events.on('success', handler)
    return this
  }

  onFail(handler: (reply: Reply) => void) {
    this.events.on('fail', handler)
    return this
  }

  onTimeout(handler: (asked: Asked) => void) {
    this.events.on('timeout', handler)
    return this
  }
}
