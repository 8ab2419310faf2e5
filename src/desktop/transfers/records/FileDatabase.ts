import { readFileSync, renameSync } from 'node:fs'
import { Writer } from './Writer'

/** One value in a JSON file. `parse` checks what the file holds and throws when it isn't that. */
export class FileDatabase<Data> {
  private readonly writer: Writer

  constructor(
    private readonly filePath: string,
    private readonly parse: (value: any) => Data,
  ) {
    this.writer = new Writer(filePath)
  }

  /** Nothing when there is no file yet. Throws when it can't be read at the moment; then it must not be replaced. */
  read(): Data | undefined {
    let text: string
    try {
      text = readFileSync(this.filePath, 'utf8')
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return undefined
      throw error
    }
    try {
      return this.parse(JSON.parse(text))
    } catch {
      // Whoever looks into the damage still finds it.
      renameSync(this.filePath, `${this.filePath}.${Date.now()}.unreadable`)
      return undefined
    }
  }

  /** Asks for the value when the write starts, which may be after more changes. */
  write(data: () => Data): Promise<void> {
    return this.writer.write(() => JSON.stringify(data()))
  }
}
