/*
 * Mirrors published coursewares between a store in memory and a folder on disk. Each courseware is
 * a JSON record that names its files by hash, and the bytes lie once under that hash, shared by
 * the coursewares that use them.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Courseware, CoursewareStore } from './coursewareStore'

/** Keeps what teachers have changed in a folder that outlives the program: the newest version of each courseware. */
export class SavedCourseware {
  private readonly files: string

  constructor(
    private readonly store: CoursewareStore,
    private readonly folder: string,
  ) {
    this.files = join(folder, 'files')
    mkdirSync(this.files, { recursive: true })
  }

  load() {
    // The ending also leaves out the `files` folder and any `.json.new` left by an interrupted
    // write.
    for (const name of readdirSync(this.folder).filter((each) => each.endsWith('.json'))) {
      try {
        const courseware = JSON.parse(readFileSync(join(this.folder, name), 'utf8')) as Courseware
        for (const { hash } of courseware.files)
          if (!this.store.has(hash)) this.store.keep(readFileSync(join(this.files, hash)))
        // Comes last, so a courseware with an unreadable file is never published.
        this.store.publish(courseware)
      } catch (error) {
        console.error(`The courseware ${name} can't be read; its former version stays.`, error)
      }
    }
  }

  save(courseware: Courseware) {
    for (const { hash } of courseware.files) {
      const path = join(this.files, hash)
      if (!existsSync(path)) this.write(path, this.store.read(hash)!)
    }
    // Written after the bytes, so that a record on disk doesn't name a file still to be written.
    this.write(join(this.folder, `${encodeURIComponent(courseware.cid)}.json`), JSON.stringify(courseware))
  }

  /** A program that ends meanwhile leaves no half file. */
  private write(path: string, content: string | Uint8Array) {
    writeFileSync(`${path}.new`, content)
    renameSync(`${path}.new`, path)
  }
}
