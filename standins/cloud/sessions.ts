import { teacher } from '../school'

/** The tokens that the cloud accepts at the moment. */
export class Sessions {
  private live = new Set([teacher.token])
  /** Device tokens that count as expired. All others pass: the classroom service makes them. */
  staleDeviceTokens = new Set<string>()

  signIn() {
    this.live.add(teacher.token)
    return teacher.token
  }

  isLive(token: string) {
    return this.live.has(token)
  }

  /** Signs everybody out who isn't in the list. */
  keepOnly(tokens: string[]) {
    this.live = new Set(tokens)
  }
}
