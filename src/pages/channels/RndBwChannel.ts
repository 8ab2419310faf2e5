import type { BridgeRequest } from '@shared/exposed'

/** A channel that the page's own bridge serves. Pages without a bridge, such as the courseware player, get nothing. */
export class RndBwChannel {
  constructor(readonly name: string) {}

  call(command: string, args: unknown[] = []) {
    // Nobody waits for the answer, so nobody can act on a failure.
    Promise.resolve(this.invoke(command, args)).catch(() => {})
  }

  invoke(command: string, args: unknown[] = []): unknown {
    const request: BridgeRequest = { __IPC_: true, type: 'invoke', channel: this.name, command, args }
    return typeof window === 'undefined' ? undefined : window._sendMessage_?.(request)
  }
}

export function createRndBwChannel(name: string): RndBwChannel {
  return new RndBwChannel(name)
}
