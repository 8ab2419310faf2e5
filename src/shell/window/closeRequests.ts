import type { Protocol } from 'devtools-protocol'
import type { Session } from '../control/ControlLink.ts'

/**
 * Answers the question that the bridge makes the browser ask before a page is left. Closing is up to the desktop process,
 * which hears of it by `onRequest`. A window may be reloaded, and the app may lead it to another page; call the returned
 * function when it does. Whoever else tries, such as a page embedded in the window or the back button of a mouse, would
 * put something else in the place of the app.
 */
export function answerCloseRequests(page: Session, frameId: string, onRequest: () => void) {
  let isNavigating = false
  let isLedByApp = false
  const end = () => (isNavigating = isLedByApp = false)
  page.on('Page.frameStartedNavigating', (event: Protocol.Page.FrameStartedNavigatingEvent) => {
    if (event.frameId !== frameId) return
    isNavigating = true
    if (event.navigationType.startsWith('reload')) isLedByApp = true
    // The app never leads a window back; a page in a frame may try just while the window is led elsewhere.
    if (event.navigationType.startsWith('history')) isLedByApp = false
  })
  page.on('Page.frameStoppedLoading', (event) => event.frameId === frameId && end())

  // The browser only asks for pages that the user has touched.
  page.on('Page.domContentEventFired', () => page.tell('Runtime.evaluate', { expression: '0', userGesture: true }))

  page.on('Page.javascriptDialogOpening', ({ type }) => {
    if (type !== 'beforeunload') return
    page.tell('Page.handleJavaScriptDialog', { accept: isLedByApp })
    if (isLedByApp) return
    if (!isNavigating) onRequest()
    end()
  })
  return () => void (isLedByApp = true)
}
