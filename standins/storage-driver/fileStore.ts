import { createHash, randomUUID } from 'node:crypto'
import { createReadStream, createWriteStream, existsSync, mkdirSync, rmSync } from 'node:fs'
import { copyFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { Transform } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import { readPeerFile } from '../peerFiles'

type Progress = (bytes: number) => void

/** Passes everything on unchanged and reports how much went by. */
export function meter(onBytes: Progress) {
  let bytes = 0
  return new Transform({
    transform(chunk, _, done) {
      bytes += chunk.length
      onBytes(bytes)
      done(null, chunk)
    },
  })
}

/** Files kept by their content: the hash is the name, so equal files are stored once. */
export class FileStore {
  /** What is still being written. A program that was killed leaves it behind. */
  private readonly unfinished: string

  constructor(private readonly folder: string) {
    this.unfinished = join(folder, 'unfinished')
    rmSync(this.unfinished, { recursive: true, force: true })
    mkdirSync(this.unfinished, { recursive: true })
  }

  pathOf(cid: string) {
    if (!/^[0-9a-f]{64}$/.test(cid)) throw new Error(`not a content id: ${cid}`)
    return join(this.folder, cid)
  }

  has(cid: string) {
    return /^[0-9a-f]{64}$/.test(cid) && existsSync(this.pathOf(cid))
  }

  /** Takes a file in and gives its content id. */
  async add(source: string, signal: AbortSignal, onBytes: Progress) {
    const hash = createHash('sha256')
    const aside = join(this.unfinished, randomUUID())
    const hashing = new Transform({
      transform(chunk, _, done) {
        hash.update(chunk)
        done(null, chunk)
      },
    })
    try {
      await pipeline(createReadStream(source), hashing, meter(onBytes), createWriteStream(aside), { signal })
      const cid = hash.digest('hex')
      await rename(aside, this.pathOf(cid))
      return cid
    } catch (error) {
      await rm(aside, { force: true })
      throw error
    }
  }

  /** A file of this machine or, failing that, one that a student device offers. */
  async read(cid: string): Promise<NodeJS.ReadableStream | Buffer> {
    const peer = await readPeerFile(cid)
    if (peer) return peer
    if (!this.has(cid)) throw new Error(`nobody offers ${cid}`)
    return createReadStream(this.pathOf(cid))
  }

  /** Writes a file in one go: a broken transfer leaves the old one, or nothing. */
  async saveWhole(target: string, content: NodeJS.ReadableStream | Buffer, signal: AbortSignal, onBytes: Progress) {
    mkdirSync(dirname(target), { recursive: true })
    const aside = join(this.unfinished, randomUUID())
    try {
      if (Buffer.isBuffer(content)) {
        await writeFile(aside, content, { signal })
        onBytes(content.length)
      } else {
        await pipeline(content, meter(onBytes), createWriteStream(aside), { signal })
      }
      await rename(aside, target).catch(() => moveToOtherDisk(aside, target))
    } finally {
      await rm(aside, { force: true })
    }
  }
}

async function moveToOtherDisk(from: string, to: string) {
  const near = `${to}.part`
  try {
    await copyFile(from, near)
    await rename(near, to)
  } finally {
    await rm(near, { force: true })
  }
}
