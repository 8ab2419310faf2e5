/*
 * Reads a folder into sorted entries for the dialog. When it can't be read, the folder above is
 * tried, up to the root, whose own error is thrown; only a lack of permission stops the climb with
 * an empty list.
 */
import { readdir, stat } from 'node:fs/promises'
import { dirname, join, resolve } from 'node:path'
import type { Entry, Listing } from './protocol.ts'

const inReadingOrder = new Intl.Collator('zh-CN', { numeric: true }).compare

/** The folder, or the nearest one above it that is still there. */
export async function listFolder(path: string): Promise<Listing> {
  const folder = resolve(path)
  try {
    return { folder, entries: await readEntries(folder) }
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException
    if (code === 'EACCES' || code === 'EPERM') return { folder, entries: [], notice: '没有权限查看此文件夹' }
    const above = dirname(folder)
    if (above === folder) throw error
    const listing = await listFolder(above)
    // The path of a file quietly shows its folder. Otherwise each level replaces the notice from
    // above, so the path first asked for is named.
    return code === 'ENOTDIR' ? listing : { ...listing, notice: `“${folder}”不存在` }
  }
}

async function readEntries(folder: string): Promise<Entry[]> {
  const found = await readdir(folder, { withFileTypes: true })
  const entries = await Promise.all(
    found
      // Names in another encoding can't be opened.
      .filter(({ name }) => !name.includes('\uFFFD'))
      .map(async (entry) => ({
        name: entry.name,
        isFolder: entry.isSymbolicLink() ? await leadsToFolder(join(folder, entry.name)) : entry.isDirectory(),
      })),
  )
  // Folder against file gives 0 - 1 = -1, so the folder leads.
  return entries.sort((a, b) => Number(b.isFolder) - Number(a.isFolder) || inReadingOrder(a.name, b.name))
}

/**
 * A broken link counts as a file.
 */
const leadsToFolder = (link: string) =>
  stat(link).then(
    (target) => target.isDirectory(),
    () => false,
  )
