import { rename, writeFile } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'

/** A text, or what makes it at the moment when it is written. */
export type Text = string | (() => string)

/**
 * Replaces a file as a whole, one write at a time. Of the texts that come while one is being written only the newest
 * reaches the disk, so a burst of changes costs two writes.
 */
export class Writer {
  private readonly temporary: string
  private running?: Promise<void>
  private next?: { text: Text; written: Promise<void> }

  constructor(private readonly filePath: string) {
    this.temporary = join(dirname(filePath), `.${basename(filePath)}.tmp`)
  }

  /** Resolves once the file holds this text or a later one. */
  write(text: Text): Promise<void> {
    if (this.next) this.next.text = text
    else if (this.running) this.next = { text, written: this.running.then(this.startNext, this.startNext) }
    else return this.start(text)
    return this.next.written
  }

  private readonly startNext = () => {
    const { text } = this.next!
    this.next = undefined
    return this.start(text)
  }

  private start(text: Text): Promise<void> {
    const writing = this.replace(text).finally(() => {
      if (this.running === writing) this.running = undefined
    })
    this.running = writing
    return writing
  }

  private async replace(text: Text) {
    await writeFile(this.temporary, typeof text === 'string' ? text : text())
    // Readers find the old text or the new one, never half of it.
    await rename(this.temporary, this.filePath)
  }
}
