import { crossWindowMessageRegistry } from '../messages/CrossWindowMessageRegistry'
import { MixWindowEvent } from '../messages/MixWindowEvent'

/** From the report that a page is rendered until a busy machine has drawn it. */
const drawingMs = 500
/** For a start that opens no window. */
const latestMs = 2000

/**
 * Runs what nobody waits for once a window shows its page: all windows share one thread, so it would hold up the first
 * one. Returns the way to call it off.
 */
export function afterFirstWindow(action: () => void): () => void {
  let timer = setTimeout(action, latestMs)
  const stopListening = crossWindowMessageRegistry.once(MixWindowEvent.childWindowFinishRender, () => {
    clearTimeout(timer)
    timer = setTimeout(action, drawingMs)
  })
  return () => {
    stopListening()
    clearTimeout(timer)
  }
}
