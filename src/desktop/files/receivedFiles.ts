import { createHash } from 'node:crypto'
import { createReadStream } from 'node:fs'
import { copyFile, rename, rm, stat, unlink } from 'node:fs/promises'
import { pipeline } from 'node:stream/promises'
import { freePath } from './freePath'

/** The version that has come to each place since the start, and when that was last written to. */
const received = new Map<string, { fileCid: string; changedMs: number }>()
/** The end of what was last asked for at each place. */
const lastEnds = new Map<string, Promise<unknown>>()

const statOrNothing = (path: string) => stat(path).catch(() => undefined)

/**
 * Fetches a version of somebody's file to its place, unless it has come before. It takes the place of an earlier one.
 * What was written there by others stays beside it.
 */
export const receiveFile = (path: string, fileCid: string, fetch: (path: string) => Promise<void>) =>
  inOrder([path], async () => {
    const earlier = await statOrNothing(path)
    if (earlier && received.get(path)?.fileCid === fileCid) return
    const kept = await keepForeign(path)
    try {
      await fetch(path)
    } catch (error) {
      if (!earlier) throw error
      // On Windows nothing replaces a file that is open, as in the program in which the teacher corrects it.
      return fetch(freePath(path))
    }
    received.set(path, { fileCid, changedMs: (await stat(path)).mtimeMs })
    // Before the last start the same may have come.
    if (kept && (await haveSameContent(kept, path))) await rm(kept)
  })

export const moveFile = (from: string, to: string) =>
  inOrder([from, to], async () => {
    const [source, target] = await Promise.all([stat(from), statOrNothing(to)])
    // Names that differ only in capitals may be the same place.
    if (source.ino !== target?.ino) await keepForeign(to)
    await rename(from, to)
    const version = received.get(from)
    received.delete(from)
    received.delete(to)
    if (version) received.set(to, version)
  })

/** What was written into a received file since it came stays beside it. */
export const deleteFile = (path: string) =>
  inOrder([path], async () => {
    if (received.has(path)) await keepForeign(path)
    await unlink(path)
    received.delete(path)
  })

/** Copies a file that is not, or no longer, as it was received. Gives the copy. */
async function keepForeign(path: string) {
  const found = await statOrNothing(path)
  if (!found || found.mtimeMs === received.get(path)?.changedMs) return undefined
  const copy = freePath(path)
  await copyFile(path, copy)
  // One copy is enough, even if what comes instead has to be fetched several times.
  received.set(path, { fileCid: '', changedMs: found.mtimeMs })
  return copy
}

async function haveSameContent(one: string, other: string) {
  if ((await stat(one)).size !== (await stat(other)).size) return false
  const [first, second] = await Promise.all([one, other].map(hashOf))
  return first === second
}

async function hashOf(path: string) {
  const hash = createHash('sha256')
  await pipeline(createReadStream(path), hash)
  return hash.digest('hex')
}

/** A file may still be on its way when it is renamed or deleted, so each place sees one thing after the other. */
async function inOrder(paths: string[], act: () => Promise<void>) {
  const result = Promise.all(paths.map((path) => lastEnds.get(path))).then(act)
  const end = result.catch(() => {})
  for (const path of paths) lastEnds.set(path, end)
  await end
  for (const path of paths) if (lastEnds.get(path) === end) lastEnds.delete(path)
  return result
}
