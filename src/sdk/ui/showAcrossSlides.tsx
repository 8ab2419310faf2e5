import type { ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { orvuDepsContainer } from '../kernel/di/container'
import { ServiceProvider } from '../kernel/di/useService'
import { ICrossSlideElementService } from '../kernel/ids/ICrossSlideElementService'
import { SdkThemeProvider } from './SdkThemeProvider'

/** Shows a panel over the stage. It stays from slide to slide until the service removes its id. */
export function showAcrossSlides(id: string, panel: ReactNode, onRemove: () => void) {
  const node = document.createElement('div')
  const root = createRoot(node)
  flushSync(() =>
    root.render(
      <ServiceProvider>
        <SdkThemeProvider>{panel}</SdkThemeProvider>
      </ServiceProvider>,
    ),
  )
  const unmount = () => {
    onRemove()
    // The click that closes the panel is still being handled in it.
    setTimeout(() => root.unmount())
  }
  orvuDepsContainer.get(ICrossSlideElementService).add(id, node, undefined, unmount, false)
}
