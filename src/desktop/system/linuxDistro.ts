import type { LinuxDistro } from '@shared/channels/system'
import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'

/**
 * Looks for the names that distributions leave in their release files; the first hit decides. The files are read here:
 * a search program for each name would hold up the start of the app.
 */
export async function findLinuxDistro(folder = '/etc'): Promise<LinuxDistro> {
  const names = await readdir(folder).catch(() => [])
  const read = (name: string) => readFile(join(folder, name), 'utf8').catch(() => '')
  const issue = await read('issue')
  const releases = (await Promise.all(names.filter((name) => name.endsWith('-release')).map(read))).join('\n')

  if (/Kylin/i.test(issue) || releases.includes('Kylin')) return 'KOS'
  if (/UnionTech|UOS/i.test(issue) || /UnionTech|UOS/.test(releases)) return 'UOS'
  return 'OTHER'
}
