/** What to draw next of a slide that isn't complete yet. */
export type ElementBatch =
  /** On the next frame. */
  | { when: 'frame'; ids: string[] }
  /** One slow element, when the page has nothing else to do. */
  | { when: 'idle'; ids: string[] }

/** Slow elements wait for the others, then come one by one. `waiting` is never empty. */
export function nextBatch(waiting: readonly string[], isHeavy: (id: string) => boolean, size: number): ElementBatch {
  const light: string[] = []
  for (const id of waiting) {
    if (light.length === size) break
    if (!isHeavy(id)) light.push(id)
  }
  return light.length > 0 ? { when: 'frame', ids: light } : { when: 'idle', ids: waiting.slice(0, 1) }
}
