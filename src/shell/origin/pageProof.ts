import { randomBytes, timingSafeEqual } from 'node:crypto'
import type { IncomingMessage } from 'node:http'

const name = 'shell-page'

/** What pages load by themselves, as opposed to what is shown or run in their name. */
const contentKinds = new Set(['empty', 'image', 'audio', 'video', 'track', 'font'])

/**
 * Tells the requests of the browser's own pages from those of other programs of this machine, which can write every
 * header. The proof is a cookie, new for each start, that only the browser has: no page can read it. The browser itself
 * says which page asks.
 */
export class PageProof {
  private readonly value = randomBytes(24).toString('hex')

  /** For pages of the host. They stand in frames of another site, which such a cookie has to allow. */
  cookieFor(host: string) {
    return { name, value: this.value, url: `http://${host}/`, httpOnly: true, secure: true, sameSite: 'None' as const }
  }

  /** Whether a page of the host that is asked wants content for itself. */
  isProvenBy({ headers }: IncomingMessage): boolean {
    const given = Buffer.from(new RegExp(`(?:^|; )${name}=(\\w+)`).exec(headers.cookie ?? '')?.[1] ?? '')
    const isOurs = given.length === this.value.length && timingSafeEqual(given, Buffer.from(this.value))
    return isOurs && headers['sec-fetch-site'] === 'same-origin' && contentKinds.has(String(headers['sec-fetch-dest']))
  }
}
