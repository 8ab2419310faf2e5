import type { IncomingHttpHeaders } from 'node:http'
import { teacher, teachers } from '../school'

type Teacher = typeof teacher

/** Who is signed in, by the tokens that the cloud accepts at the moment. */
export class Sessions {
  private live = new Set(teachers.map(({ token }) => token))
  /** Device tokens that count as expired. All others pass: the classroom service makes them. */
  staleDeviceTokens = new Set<string>()

  signIn({ token }: Teacher = teacher) {
    this.live.add(token)
    return token
  }

  isLive(token: string) {
    return this.live.has(token)
  }

  /** The teacher who asks. */
  teacherOf({ 'x-auth-token': token }: IncomingHttpHeaders) {
    return teachers.find((one) => one.token === token && this.isLive(one.token))
  }

  /** Signs everybody out who isn't in the list. */
  keepOnly(tokens: string[]) {
    this.live = new Set(tokens)
  }
}
