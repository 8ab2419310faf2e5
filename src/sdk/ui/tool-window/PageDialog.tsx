import type { ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { SdkThemeProvider } from '../SdkThemeProvider'
import { focusStage } from './focusStage'

/** A dialog over the page for code that isn't a view. Showing it again replaces what it shows. */
export class PageDialog {
  private open?: { holder: HTMLElement; root: Root }

  constructor(private readonly id: string) {}

  get isOpen(): boolean {
    return Boolean(this.open)
  }

  show(content: ReactNode) {
    if (!this.open) {
      const holder = document.createElement('div')
      holder.id = this.id
      document.body.append(holder)
      this.open = { holder, root: createRoot(holder) }
    }
    const { root } = this.open
    flushSync(() => root.render(<SdkThemeProvider>{content}</SdkThemeProvider>))
  }

  readonly close = () => {
    if (!this.open) return
    const { holder, root } = this.open
    this.open = undefined
    // After the click that is being handled, and so after React has let go of it.
    setTimeout(() => {
      root.unmount()
      if (!holder.isConnected) return
      holder.remove()
      focusStage()
    })
  }
}
