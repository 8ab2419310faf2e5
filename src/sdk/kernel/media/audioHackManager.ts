export interface SilenceableSource {
  setSilentMode(): void
}

const sources = new Map<string, SilenceableSource>()

/** Reaches everything that sounds in the page. */
export const audioHackManager = {
  add(id: string, source: SilenceableSource) {
    if (sources.has(id)) throw new Error(`same key error:${id}`)
    sources.set(id, source)
  },

  remove(id: string) {
    sources.delete(id)
  },

  /** Rewinds and pauses every element. Nothing starts them again. */
  setSilentMode() {
    for (const source of sources.values()) source.setSilentMode()
  },
}
