import { createRoot } from 'react-dom/client'
// The port to the desktop process comes when the page has loaded; code that is loaded later would miss it.
import './channels'
import { findRoute } from './routes'
import { markWindowKey } from './window-system/windowKey'

async function drawPage() {
  const windowKey = markWindowKey(window)
  const route = findRoute(location.hash, windowKey)
  if (!route) throw new Error(`No page has the address ${location.hash}. Add its row to routes.ts.`)
  const [{ default: Page }, { ThemeProvider }] = await Promise.all([
    route.load(),
    import('./ui-kit/theme/ThemeProvider'),
  ])
  createRoot(document.getElementById('root')!).render(
    <ThemeProvider>
      <Page />
    </ThemeProvider>,
  )
}

void drawPage()
