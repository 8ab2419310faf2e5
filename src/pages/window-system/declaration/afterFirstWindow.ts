import { ChildWindowManager } from '../ChildWindowManager'
import { crossWindowMessageRegistry } from '../messages/CrossWindowMessageRegistry'
import { MixWindowEvent } from '../messages/MixWindowEvent'

/** For a start that shows no window. */
const latestMs = 2000

/**
 * Runs what nobody waits for as soon as a window shows its page. Earlier it would hold up that window, as all share one
 * thread. Later the user is at work there, and the browser takes no clicks or keys while another window opens. Returns
 * the way to call it off.
 */
export function afterFirstWindow(action: () => void): () => void {
  let isWanted = true
  const run = () => {
    if (isWanted) action()
    isWanted = false
  }
  let timer = setTimeout(run, latestMs)
  const stopListening = crossWindowMessageRegistry.once(
    MixWindowEvent.childWindowFinishRender,
    ({ childWindowKey = '' }) => {
      clearTimeout(timer)
      timer = setTimeout(run, latestMs)
      onceDrawn(childWindowKey, run)
    },
  )
  return () => {
    isWanted = false
    stopListening()
    clearTimeout(timer)
  }
}

function onceDrawn(key: string, action: () => void) {
  const page = ChildWindowManager.getInstance().get(key)?.getHandler() as (Window & typeof globalThis) | undefined
  if (!page) return action()
  const observer = new page.PerformanceObserver((entries) => {
    if (entries.getEntriesByName('first-contentful-paint').length) action()
  })
  observer.observe({ type: 'paint', buffered: true })
}
