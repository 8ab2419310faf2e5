import { createRoot } from 'react-dom/client'
import { findRoute } from './routes.ts'
import { markWindowKey } from './window-system/windowKey.ts'

async function drawPage() {
  const windowKey = markWindowKey(window)
  const route = findRoute(location.hash, windowKey)
  if (!route) throw new Error(`No page has the address ${location.hash}. Add its row to routes.ts.`)
  const { default: Page } = await route.load()
  createRoot(document.getElementById('root')!).render(<Page />)
}

void drawPage()
