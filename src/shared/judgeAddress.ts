/**
 * What an address leads to:
 * - `platform`: one of the platform's own servers. Only told apart where the caller names them;
 * - `this-machine`: a program of this machine, the app's own pages among them;
 * - `web`: any other page or file of the web;
 * - `media`: a picture, sound or film that the address itself holds, or that this page keeps ("data:", "blob:");
 * - `mail`: a letter to write;
 * - `nothing`: nothing to open, such as "javascript:", "file:", "data:text/html" or a text that is no address.
 */
export type AddressKind = 'platform' | 'this-machine' | 'web' | 'media' | 'mail' | 'nothing'

export interface JudgedAddress {
  kind: AddressKind
  /** The full address to use from here on; empty when there is nothing to open. */
  href: string
}

export interface PlatformServers {
  /** Base addresses by name. Each counts with exactly its scheme, host and port. */
  servers: object
  /** Domains that count with all their sub-domains, but only by https. */
  platformDomains: readonly string[]
}

interface Surroundings {
  /** What a relative address belongs to; in a page the page itself. */
  base?: string
  platform?: PlatformServers
}

/**
 * The one judge of addresses. Whatever comes from outside (coursewares, the cloud, student devices, other pages) passes
 * it before a frame, a window, a picture, a style, a download or the user's browser gets the address, and every rule
 * about requests asks it too. Use the `href` that it gives back and not the text that came in: nobody else parses
 * addresses or compares them as text.
 *
 * Most places need only one of the short forms below:
 *
 *     <iframe src={webAddress(card.url)} />   // frames, windows, downloads, links
 *     <img src={mediaAddress(picture.url)} /> // pictures, sounds, films
 *
 * An address without a scheme ("//host/path") is taken as https, and only on this machine as http: the app's pages come
 * from this machine by http, which says nothing about other servers. https always stays https.
 */
export function judgeAddress(
  address: string | null | undefined,
  { base = pageAddress(), platform }: Surroundings = {},
): JudgedAddress {
  if (!address) return nothing
  // These may be megabytes long, and only their type counts.
  const media = /^\s*data:(image|audio|video)\//i.test(address.slice(0, 100))
  if (media) return { kind: 'media', href: address }

  const url = parse(address, base)
  if (!url) return nothing
  const { protocol, href } = url
  if (protocol === 'blob:') return { kind: 'media', href }
  if (protocol === 'mailto:') return { kind: 'mail', href }
  if (!isWeb(url)) return nothing
  if (platform && isOfPlatform(url, platform)) return { kind: 'platform', href }
  return { kind: isOnThisMachine(url) ? 'this-machine' : 'web', href }
}

/** The full address when it leads to a page or file of the web or of this machine, by http or https. */
export function webAddress(address: string | null | undefined, base?: string): string | undefined {
  const { kind, href } = judgeAddress(address, { base })
  return kind === 'web' || kind === 'this-machine' ? href : undefined
}

/** The full address when a picture, sound or film can be loaded from it. */
export function mediaAddress(address: string | null | undefined, base?: string): string | undefined {
  const { kind, href } = judgeAddress(address, { base })
  return kind === 'media' ? href : webAddress(address, base)
}

const nothing: JudgedAddress = { kind: 'nothing', href: '' }

/** Stands for the page, to see whether an address needs one. */
const nowhere = 'https://nowhere.invalid'

const isWeb = ({ protocol }: URL) => protocol === 'http:' || protocol === 'https:'

/** Only pages have one. */
const pageAddress = () => (globalThis as { document?: { baseURI: string } }).document?.baseURI

function parse(address: string, base?: string): URL | undefined {
  if (URL.canParse(address)) return new URL(address)
  const page = base && URL.canParse(base) ? new URL(base) : undefined
  const url = URL.canParse(address, nowhere) ? new URL(address, nowhere) : undefined
  if (!url || url.origin === nowhere) return page && URL.canParse(address, base) ? new URL(address, base) : undefined
  // It names a server and leaves out the scheme.
  if (url.host === page?.host) url.protocol = page.protocol
  else if (isOnThisMachine(url)) url.protocol = 'http:'
  return url
}

/** The parser has brought every spelling of a number into these forms. */
function isOnThisMachine({ hostname }: URL) {
  return /^(.+\.)?localhost\.?$|^127\.|^0\.0\.0\.0$|^\[::1?\]$|^\[::ffff:7f/.test(hostname)
}

function isOfPlatform(url: URL, { servers, platformDomains }: PlatformServers) {
  const isServer = Object.values(servers).some((server) => originOf(server) === url.origin)
  const isIn = (domain: string) => url.hostname === domain || url.hostname.endsWith(`.${domain}`)
  return isServer || (url.protocol === 'https:' && platformDomains.some(isIn))
}

/** Sockets go to the same servers as everything else. */
function originOf(server: string) {
  return URL.canParse(server) ? new URL(server.replace(/^ws/i, 'http')).origin : undefined
}
