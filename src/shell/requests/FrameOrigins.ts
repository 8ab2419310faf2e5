import type { Session } from '../control/ControlLink.ts'
import { appOrigin } from '../origin/AppServer.ts'

interface Frame {
  /** None for the top frame of a window. */
  around?: string
  /** None until it shows a page with an address. */
  origin?: string
  /** Of all pages that it has left. The browser lets them ask for things after they have gone. */
  before: Set<string>
  /** Of the page that comes next, while the browser has not told yet whether it is there. */
  next?: string
}

/**
 * Origins of a frame's page, unless it is still blank, and of all pages around it. What the pages before it and the next
 * one ask for may be heard of in its time.
 */
export interface FramedPage extends Pick<Frame, 'before' | 'next'> {
  page?: string
  around: string[]
}

/**
 * Whose pages stand in which frames. Requests don't tell it reliably: a picture without referrer names nobody, so a
 * page could leave open who asks.
 */
export class FrameOrigins {
  private readonly frames = new Map<string, Frame>()
  /** Every site that was ever shown. The pages of this machine's own hosts are none. */
  readonly sites = new Set<string>()

  /** A window that never leaves the app. */
  addWindow(topFrame: string) {
    this.frames.set(topFrame, { origin: appOrigin, before: new Set() })
  }

  watch(session: Session) {
    session.on('Page.frameAttached', ({ frameId, parentFrameId }) => {
      // A frame that changes its process is announced again.
      if (!this.frames.has(frameId)) this.frames.set(frameId, { around: parentFrameId, before: new Set() })
    })
    session.on('Page.frameNavigated', ({ frame: { id, url } }) => {
      const frame = this.frames.get(id)
      // They may still ask for things, which would seem to be the next page's.
      this.removeInner(id)
      // A blank page belongs to whoever led the frame there: at first the page around it, later perhaps the one before.
      if (!frame || url.startsWith('about:')) return
      const origin = originOf(url)
      if (frame.origin) frame.before.add(frame.origin)
      frame.origin = origin
      if (/^https?:/.test(origin) && !/\.localhost(:|$)/.test(origin)) this.sites.add(origin)
    })
    // Also when it led to no page, but to a download.
    session.on('Page.frameStoppedLoading', ({ frameId }) => {
      const frame = this.frames.get(frameId)
      if (frame) frame.next = undefined
    })
    session.on('Page.frameDetached', ({ frameId, reason }) => {
      if (reason !== 'swap') this.remove(frameId)
    })
  }

  /** Call it before the page runs: what it asks for may be heard of before the page itself. */
  expect(id: string, url: string) {
    const frame = this.frames.get(id)
    if (frame) frame.next = originOf(url)
  }

  remove(id: string) {
    this.frames.delete(id)
    this.removeInner(id)
  }

  private removeInner(id: string) {
    for (const [inner, { around }] of this.frames) if (around === id) this.remove(inner)
  }

  clear() {
    this.frames.clear()
  }

  /** Whether a page of one of the sites is open. */
  show(sites: Set<string>): boolean {
    return [...this.frames.values()].some(({ origin }) => origin !== undefined && sites.has(origin))
  }

  /** Nothing for a frame that nobody has announced. */
  find(id: string | undefined): FramedPage | undefined {
    const frame = id === undefined ? undefined : this.frames.get(id)
    if (!frame) return undefined
    const { origin: page, before, next, around } = frame
    if (around === undefined) return { page, before, around: [] }
    const outer = this.find(around)
    if (!outer) return undefined
    return { page, before, next, around: [outer.page, ...outer.around].filter((origin) => origin !== undefined) }
  }
}

/** "null" for pages that belong to nobody else, such as those of "data:" addresses. */
export const originOf = (url: string) => (URL.canParse(url) ? new URL(url).origin : 'null')
