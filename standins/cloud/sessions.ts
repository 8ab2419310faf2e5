import { randomUUID } from 'node:crypto'
import type { IncomingHttpHeaders } from 'node:http'
import { teacher, teachers } from '../school'

type Teacher = typeof teacher

export interface SessionRecords {
  /** What each teacher is signed in with, by the teacher's uid. */
  tokens: Record<string, string>
}

export const firstTokens = () => Object.fromEntries(teachers.map(({ uid, token }) => [uid, token]))

/** Who is signed in. Each sign-in has a token of its own, and ends the one before. */
export class Sessions {
  /** Device tokens that count as expired. All others pass: the classroom service makes them. */
  staleDeviceTokens = new Set<string>()

  constructor(
    private readonly records: SessionRecords,
    private readonly changed: () => void,
  ) {}

  signIn({ uid }: Teacher = teacher) {
    const token = randomUUID()
    this.records.tokens[uid] = token
    this.changed()
    return token
  }

  isLive(token: string) {
    return Object.values(this.records.tokens).includes(token)
  }

  /** The teacher who asks. */
  teacherOf({ 'x-auth-token': token }: IncomingHttpHeaders) {
    return teachers.find(({ uid }) => this.records.tokens[uid] === token)
  }

  /** Signs everybody out who isn't in the list. */
  keepOnly(tokens: string[]) {
    const kept = Object.entries(this.records.tokens).filter(([, token]) => tokens.includes(token))
    this.records.tokens = Object.fromEntries(kept)
  }
}
