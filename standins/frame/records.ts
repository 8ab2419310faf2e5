import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** What a program keeps for the teacher, as plain JSON: in memory, or also in a folder that outlives the program. */
export class Records<Data extends object> {
  readonly data: Data
  private readonly path?: string
  private isSaving = false

  constructor(initial: () => Data, folder?: string) {
    if (folder) mkdirSync(folder, { recursive: true })
    this.path = folder && join(folder, 'records.json')
    // Records of an older version lack what has been added since.
    this.data = { ...initial(), ...this.read() }
  }

  /** Several changes in a row are written once. */
  readonly changed = () => {
    if (!this.path || this.isSaving) return
    this.isSaving = true
    // Whoever closes the program has written them already.
    setImmediate(() => this.isSaving && this.write())
  }

  write() {
    this.isSaving = false
    if (!this.path) return
    writeFileSync(`${this.path}.new`, JSON.stringify(this.data))
    renameSync(`${this.path}.new`, this.path)
  }

  private read(): Data | undefined {
    if (!this.path) return undefined
    try {
      return JSON.parse(readFileSync(this.path, 'utf8'))
    } catch {
      // A demo school without readable records starts afresh.
      return undefined
    }
  }
}
