import type { ClipboardRecords } from './clipboardRecords'
import { keepCopiedFiles } from './copiedFiles'

/** The last copy, kept in memory for pages that may not read the system's clipboard. */
export class ClipboardStash {
  stashData: ClipboardRecords = []

  get() {
    return { stashData: this.stashData }
  }

  update(change: { stashData?: ClipboardRecords }) {
    Object.assign(this, change)
    keepCopiedFiles(this.stashData)
  }
}
