import { makeOwnFolder } from '@shell/app/privateFolder'
import dayjs from 'dayjs'
import { closeSync, existsSync, fstatSync, mkdirSync, openSync, readdirSync, renameSync, writeSync } from 'node:fs'
import { basename, dirname, extname, join } from 'node:path'

const maxBytes = 20 * 1024 * 1024

/**
 * The log file of the whole app. It is written at once, so that the last lines before a crash are there. A full file
 * gets a name with the day, and a new one begins.
 */
export class LogFile {
  /** None while there is no place to write to. */
  private file: number | undefined
  private bytes = 0

  constructor(
    readonly path: string,
    private readonly limit = maxBytes,
  ) {
    try {
      makeOwnFolder(dirname(path))
      this.file = openSync(path, 'a')
      this.bytes = fstatSync(this.file).size
    } catch (error) {
      // What stands in its place, such as the log of another user, is kept like a full one.
      this.beginAnew()
      if (this.file === undefined) console.error('This run has no log:', error)
    }
  }

  write(line: string) {
    try {
      if (this.bytes >= this.limit) this.beginAnew()
      if (this.file !== undefined) this.bytes += writeSync(this.file, `${line}\n`)
    } catch {
      // A full disk must not stop the app, and there is no other place to report it.
    }
  }

  private beginAnew() {
    this.bytes = 0
    try {
      const folder = dirname(this.path)
      mkdirSync(folder, { recursive: true })
      if (existsSync(this.path))
        renameSync(this.path, join(folder, archiveName(basename(this.path), readdirSync(folder), new Date())))
      const full = this.file
      this.file = openSync(this.path, 'a')
      if (full !== undefined) closeSync(full)
    } catch {
      // The same file goes on; the next try comes when it has grown once more.
    }
  }
}

/** "app_2026-12-21.log", then "app_2026-12-21_1.log" and so on. */
export function archiveName(fileName: string, taken: string[], day: Date): string {
  const extension = extname(fileName)
  const dated = `${basename(fileName, extension)}_${dayjs(day).format('YYYY-MM-DD')}`
  let name = dated + extension
  for (let n = 1; taken.includes(name); n++) name = `${dated}_${n}${extension}`
  return name
}
