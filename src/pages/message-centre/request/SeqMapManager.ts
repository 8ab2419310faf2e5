type Key = string | number

/** The last message number seen of each conversation. Numbers only grow until a reset. */
class SeqMap {
  private seqMap = new Map<string, number>()

  init() {
    this.seqMap = new Map()
  }

  /** Says whether the number was news. */
  saveToSeqMap(key: Key, seq: number) {
    const known = this.get(key)
    if (known !== 0 && seq <= known) return false
    this.seqMap.set(String(key), seq)
    return true
  }

  getFromSeqMap(key: Key) {
    return this.seqMap.get(String(key)) ?? 0
  }

  set = this.saveToSeqMap
  get = this.getFromSeqMap

  reset(key?: Key) {
    if (key === undefined) this.seqMap.clear()
    else this.seqMap.set(String(key), 0)
  }

  getSeqMap() {
    return this.seqMap
  }
}

export type { SeqMap }
/** All clients of the page share it. */
export const SeqMapManager = new SeqMap()
