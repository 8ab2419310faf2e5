import type { Protocol } from 'devtools-protocol'
import type { ControlLink, Session } from '../control/ControlLink.ts'
import { deferred } from '../deferred.ts'
import { pageHandle } from '../native/pageHandle.ts'
import type { NativeHelp } from '../native/WindowFrame.ts'
import { Notifier } from '../Notifier.ts'
import { appOrigin, isAppAddress } from '../origin/AppServer.ts'
import type { RequestTable } from '../requests/RequestTable.ts'
import type { Shell, ShellEvents, ShellWindow, WindowPlan } from '../types.ts'
import { nativeFeatures, planFromFeatures } from './features.ts'
import { FrameRevival } from './FrameRevival.ts'
import { PageWindow, type Surroundings } from './PageWindow.ts'
import { Turns } from './Turns.ts'

export type Decide = Parameters<Shell['onChildOpening']>[0]

interface Expected {
  plan: WindowPlan
  opener?: PageWindow
  /** No page holds it, so it is led to its address from here. */
  isApart: boolean
  arrived(window: PageWindow): void
}

export interface WindowEvents extends ShellEvents {
  child: [window: ShellWindow, plan: WindowPlan]
}

/** What the windows of one run of the browser stand on. */
export interface Ground extends Surroundings {
  browserPid: number
  link: ControlLink
  /** Every open window by its target id. It outlives the browser. */
  windows: Map<string, PageWindow>
  help: NativeHelp
  requests: RequestTable
  events: Notifier<WindowEvents>
  deciders: Set<{ decide: Decide }>
  scriptOf(windowId: string, plan: WindowPlan): string
  /** For embedded pages of other origins. */
  frameScript(): string
  openOutside(url: string): Promise<void>
}

const autoAttach = { autoAttach: true, waitForDebuggerOnStart: true, flatten: true }
const openWithinMs = 10_000
const appearWithinMs = 5000

let opened = 0

/**
 * Every window of one run of the browser. The browser starts with an empty root page, which is hidden and opens the
 * desktop process's windows: so each gets a process of its own and no toolbar, and the browser always has a window.
 */
export class Windows {
  private root: { id: string; page: Session } | undefined
  private readonly rootCame = deferred()
  /** Resolves when windows can be opened. */
  readonly ready = this.rootCame.promise
  /** Windows about to appear, by the target id of their opener. */
  private readonly expected = new Map<string, Expected>()
  /** The last window that each page has opened. */
  private readonly arrivals = new Map<string, Promise<void>>()
  // New windows carry no mark that tells whose they are, so they appear one after the other.
  private readonly turns = new Turns()
  private readonly frames = new FrameRevival()

  constructor(private readonly ground: Ground) {}

  /** Resolves when no page can start any more without the shell knowing. */
  async attach() {
    const { browser } = this.ground.link
    this.listen(browser)
    browser.on('Target.targetCrashed', ({ targetId, status }) => this.lose(targetId, status))
    // Were they attached automatically, new windows would stand still at first, together with their opener. The browser
    // covers that one meanwhile with a grey veil and a note about a paused debugger.
    browser.on('Target.targetCreated', ({ targetInfo: { type, targetId } }) => {
      if (type === 'page') browser.tell('Target.attachToTarget', { targetId, flatten: true })
    })
    await browser.send('Target.setDiscoverTargets', { discover: true })
  }

  get rootPage(): Session {
    if (!this.root) throw new Error('The browser is still starting.')
    return this.root.page
  }

  /** Evaluates in the root page, where nothing of the app can get in the way. */
  async inRoot<T>(expression: string): Promise<T> {
    const { result, exceptionDetails } = await this.rootPage.send('Runtime.evaluate', {
      expression,
      awaitPromise: true,
      returnByValue: true,
      userGesture: true,
    })
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
    return result.value
  }

  async open(plan: WindowPlan): Promise<PageWindow> {
    const endTurn = await this.turns.take(openWithinMs)
    try {
      await this.ground.help.expect()
      const arrival = deferred<PageWindow>()
      this.expected.set(this.root!.id, { plan, isApart: true, arrived: arrival.resolve })
      const timer = setTimeout(
        () => arrival.reject(new Error(`The browser did not open ${plan.url}. Try again.`)),
        openWithinMs,
      )
      await this.inRoot(`void window.open('', '', '${nativeFeatures(plan, 'noopener')}')`)
      return await arrival.promise.finally(() => clearTimeout(timer))
    } finally {
      endTurn()
    }
  }

  /** A page wants to open a window and stands still until it knows how. No answer refuses. */
  async openChild(opener: PageWindow, url: string, name: string, features: string) {
    if (this.isTaken(name, opener)) return { features, isNew: false }
    const answer = this.decide(name, features, opener)
    if (answer === 'refuse') return undefined
    if (answer === 'default' && url && !isAppAddress(url)) {
      this.openOutside(url)
      return undefined
    }

    const given = planFromFeatures(features)
    const plan = answer === 'default' ? { frame: true, ...given } : { ...given, ...answer }
    const endTurn = await this.turns.take(appearWithinMs)
    await this.ground.help.expect()
    const isApart = /(^|,)\s*no(opener|referrer)\s*(,|$)/.test(features)
    const arrival = deferred()
    // The browser may refuse to open it.
    const timer = setTimeout(arrival.resolve, appearWithinMs)
    const arrived = () => {
      clearTimeout(timer)
      arrival.resolve()
      endTurn()
    }
    const expected: Expected = { plan: { url, name, features, ...plan }, opener, isApart, arrived }
    this.expected.set(opener.id, expected)
    this.arrivals.set(opener.id, arrival.promise)
    return { features: nativeFeatures(expected.plan, ...(isApart ? ['noopener'] : [])), isNew: true }
  }

  /** Resolves when the window that the page has just opened is known. */
  async childArrived(opener: PageWindow) {
    await this.arrivals.get(opener.id)
  }

  private openOutside(url: string) {
    if (!this.ground.events.emit('external', url)) void this.ground.openOutside(url)
  }

  private decide(name: string, features: string, opener: PageWindow) {
    for (const { decide } of this.ground.deciders) {
      const answer = decide(name, features, opener)
      if (answer !== 'default') return answer
    }
    return 'default'
  }

  /** A page that opens the name of an open window of its group shows its address there. */
  private isTaken(name: string, opener: PageWindow) {
    const groupOf = (window: PageWindow): PageWindow => (window.opener ? groupOf(window.opener) : window)
    return [...this.ground.windows.values()].some(
      (each) => name && each.name === name && groupOf(each) === groupOf(opener),
    )
  }

  /** Hears of the pages, frames and workers that belong to the browser, a page or a frame. */
  private listen(parent: Session, window?: PageWindow) {
    parent.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      const session = this.ground.link.session(sessionId)
      if (targetInfo.type === 'page') return void this.addPage(session, targetInfo)
      session.tell('Target.setAutoAttach', autoAttach)
      this.listen(session, window)
      this.ground.requests.watch(session)
      if (targetInfo.type === 'iframe') {
        this.frames.add(targetInfo.targetId, parent)
        session.tell('Page.enable')
        const source = this.ground.frameScript()
        session.tell('Page.addScriptToEvaluateOnNewDocument', { source, runImmediately: true })
        // The window itself is closed at once. Only the user may leave the app this way, not a page by itself.
        session.on('Page.windowOpen', ({ url, userGesture }) => userGesture && url && this.openOutside(url))
        window?.addFrame(session)
      }
      // Whoever started it waits for this one.
      session.tell('Runtime.runIfWaitingForDebugger')
    })
    parent.on('Target.detachedFromTarget', ({ sessionId, targetId }) => {
      this.ground.requests.forget(sessionId)
      if (!targetId) return
      this.frames.delete(targetId)
      this.remove(targetId)
    })
  }

  private async addPage(page: Session, { targetId: id, openerId = '', openerFrameId }: Protocol.Target.TargetInfo) {
    if (!this.root) return this.addRoot(page, id)
    // A page embedded in the opener may open one just now, which must not take the place of the expected one.
    const expected = openerFrameId === openerId ? this.expected.get(openerId) : undefined
    // Not announced: a window restored after a crash, or one that the browser opens of its own accord.
    if (!expected) return this.ground.link.browser.tell('Target.closeTarget', { targetId: id })
    this.expected.delete(openerId)

    const { plan, opener, isApart } = expected
    const url = plan.url && this.ground.addressOf(plan.url)
    const isOurs = !url || isAppAddress(url)
    page.tell('Page.enable')
    page.tell('Target.setAutoAttach', autoAttach)
    this.ground.requests.watch(page, isOurs ? id : undefined)

    const frame = await this.ground.help.adopt(
      pageHandle(this.ground.browserPid, this.ground.link.browser, page, id),
      plan,
    )
    const window = new PageWindow(++opened, { targetId: id, page, frame, plan, opener }, this.ground)
    this.ground.windows.set(id, window)
    // The bridge connects as soon as it runs, so the window has to be known by then.
    const source = isOurs ? this.ground.scriptOf(id, plan) : ''
    const isReady = page.send('Page.addScriptToEvaluateOnNewDocument', { source, runImmediately: !url })
    this.listen(page, window)
    // It may lead itself, or another window by its name.
    if (isOurs)
      page.on('Page.frameRequestedNavigation', ({ frameId }) => this.ground.windows.get(frameId)?.letNavigate())
    this.ground.events.emit('window', window)
    if (opener) this.ground.events.emit('child', window, plan)
    // The opener leads it to its page at once. Commands are taken in order, so with this answer the browser has the bridge.
    await this.ground.link.browser.send('Browser.getVersion').catch(() => {})
    expected.arrived(window)
    // Its page may get another process, which only learns what the first one has taken in.
    const lead = () => isApart && url && page.tell('Page.navigate', { url })
    isReady.then(lead, () => {}) // It may be closed by now.
  }

  private async addRoot(page: Session, id: string) {
    this.root = { id, page }
    const loaded = new Promise<void>((resolve) => page.on('Page.loadEventFired', () => resolve()))
    page.tell('Page.enable')
    // Only a page with the focus reaches the clipboard.
    page.tell('Emulation.setFocusEmulationEnabled', { enabled: true })
    const handle = pageHandle(this.ground.browserPid, this.ground.link.browser, page, id)
    await this.ground.help.adopt(handle, { url: '', show: false })
    // The browser may still be on its way from its first, blank document, or be there already.
    const isLoaded = this.inRoot(`location.origin === '${appOrigin}' && document.readyState === 'complete'`)
    if (!(await isLoaded.catch(() => false))) await loaded
    this.rootCame.resolve()
  }

  /** The browser is gone, and every window with it. */
  removeAll() {
    for (const id of this.ground.windows.keys()) this.remove(id)
    this.ground.help.forgetAll()
  }

  private remove(id: string) {
    const window = this.ground.windows.get(id)
    if (!window) return
    this.ground.windows.delete(id)
    window.release()
    // Without the page that opened them they can't do anything.
    for (const child of this.ground.windows.values()) if (child.opener === window) void child.destroy()
  }

  private lose(id: string, status: string) {
    if (id === this.root?.id) return this.root.page.tell('Page.reload')
    this.frames.revive(id)
    const window = this.ground.windows.get(id)
    if (!window) return
    const reason = status === 'crashed' ? 'crashed' : 'killed'
    this.ground.events.emit('page-gone', window, reason)
    window.pageGone(reason)
    void window.destroy()
  }
}
