import type { ComponentType } from 'react'
import { createRoot } from 'react-dom/client'
import { ErrorBoundary } from 'react-error-boundary'
// The port to the desktop process comes when the page has loaded; code that is loaded later would miss it.
import './channels'
import { ignoreStrayClicks } from '@shared/ignoreStrayClicks'
import { logFault } from './fault-border/logFault'
import { PageFailure } from './PageFailure'
import { findRoute } from './routes'
import { markWindowKey } from './window-system/windowKey'

async function loadPage(windowKey: string | undefined): Promise<ComponentType> {
  const route = findRoute(location.hash, windowKey)
  if (!route) throw new Error(`No page has the address ${location.hash}. Add its row to routes.ts.`)
  return (await route.load()).default
}

/** Fails where it is drawn, so that what can't be loaded ends like any other failure of a page. */
const failing = (error: unknown) => () => {
  throw error
}

async function drawPage() {
  const windowKey = markWindowKey(window)
  const [Page, { ThemeProvider }] = await Promise.all([
    loadPage(windowKey).catch(failing),
    import('./ui-kit/theme/ThemeProvider'),
  ])
  createRoot(document.getElementById('root')!).render(
    <ThemeProvider>
      <ErrorBoundary FallbackComponent={PageFailure} onError={logFault}>
        <Page />
      </ErrorBoundary>
    </ThemeProvider>,
  )
}

// A page that came without its bridge fails, and only the page that opened it can still log why.
window._sendMessage_ ??= window.opener?._sendMessage_
ignoreStrayClicks(window)
void drawPage()
