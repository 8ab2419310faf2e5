import type { Session } from '../control/ControlLink.ts'
import type { PageHandle } from './WindowFrame.ts'

export function pageHandle(browserPid: number, browser: Session, page: Session, targetId: string): PageHandle {
  const window = browser.send('Browser.getWindowForTarget', { targetId })
  // The first use reports a failure.
  window.catch(() => {})
  const set = async (bounds: object) =>
    void (await browser.send('Browser.setWindowBounds', { windowId: (await window).windowId, bounds }))

  return {
    browserPid,
    async bounds() {
      const { bounds } = await browser.send('Browser.getWindowBounds', { windowId: (await window).windowId })
      return { x: bounds.left ?? 0, y: bounds.top ?? 0, width: bounds.width ?? 0, height: bounds.height ?? 0 }
    },
    setBounds: ({ x, y, width, height }) => set({ left: x, top: y, width, height }),
    setState: (windowState) => set({ windowState }),
    focus: () => page.send('Page.bringToFront'),
  }
}
