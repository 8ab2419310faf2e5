import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

interface Announcement<Node> {
  /** Of the storage driver. One that was killed leaves its file behind. */
  pid: number
  node: Node
}

/** The computers of other teachers. Their storage drivers tell about themselves in a folder that all of them read. */
export class Neighbours<Node> {
  private readonly own: string

  constructor(
    private readonly folder: string,
    ownName: string,
  ) {
    mkdirSync(folder, { recursive: true })
    this.own = `${ownName}.json`
  }

  announce(node: Node) {
    const announcement: Announcement<Node> = { pid: process.pid, node }
    writeFileSync(join(this.folder, this.own), JSON.stringify(announcement))
  }

  leave() {
    rmSync(join(this.folder, this.own), { force: true })
  }

  list(): Node[] {
    return readdirSync(this.folder).flatMap((name) => (name === this.own ? [] : this.read(name)))
  }

  private read(name: string): Node[] {
    try {
      const { pid, node }: Announcement<Node> = JSON.parse(readFileSync(join(this.folder, name), 'utf8'))
      process.kill(pid, 0)
      return [node]
    } catch {
      // It has left, or is about to write.
      return []
    }
  }
}
