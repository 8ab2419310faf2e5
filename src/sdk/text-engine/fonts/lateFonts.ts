import { pageMeasurer } from './pageMeasurer'

type Listener = (families: ReadonlySet<string>) => void

const listeners = new Set<Listener>()
let isListening = false

/** As names compare: without quotes, in small letters. */
export const plainFamily = (family: string) =>
  family
    .trim()
    .replace(/^["']|["']$/g, '')
    .toLowerCase()

/** A font that the page brings along is drawn in another one until it has arrived. Answers how to stop. */
export function onFontsArrived(listener: Listener): () => void {
  if (!isListening) document.fonts.addEventListener('loadingdone', tell)
  isListening = true
  listeners.add(listener)
  return () => listeners.delete(listener)
}

function tell({ fontfaces }: FontFaceSetLoadEvent) {
  if (!fontfaces.length) return
  pageMeasurer.forget()
  const families = new Set(fontfaces.map(({ family }) => plainFamily(family)))
  for (const listener of listeners) listener(families)
}
