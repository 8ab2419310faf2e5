import type { Session } from '../control/ControlLink.ts'

/**
 * Hears when the user or the page wants to close a window. The bridge makes the browser ask before a page is left; that
 * question is answered here: leaving for a reload or another page is fine, closing is up to the desktop process.
 */
export function answerCloseRequests(page: Session, frameId: string, onRequest: () => void) {
  let isNavigating = false
  page.on('Page.frameRequestedNavigation', (event) => (isNavigating ||= event.frameId === frameId))
  page.on('Page.frameStartedNavigating', (event) => (isNavigating ||= event.frameId === frameId))
  page.on('Page.frameStoppedLoading', (event) => (isNavigating &&= event.frameId !== frameId))

  // The browser only asks for pages that the user has touched.
  page.on('Page.domContentEventFired', () => page.tell('Runtime.evaluate', { expression: '0', userGesture: true }))

  page.on('Page.javascriptDialogOpening', ({ type }) => {
    if (type !== 'beforeunload') return
    page.tell('Page.handleJavaScriptDialog', { accept: isNavigating })
    if (!isNavigating) onRequest()
  })
}
