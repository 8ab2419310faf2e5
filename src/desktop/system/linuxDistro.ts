import type { LinuxDistro } from '@shared/channels/system'
import type { Logger } from '@shared/logger'
import { spawn } from 'node:child_process'
import { readdir } from 'node:fs/promises'

const searchWithinMs = 1000

/** Looks for the names that distributions leave in their release files. The first hit of the list decides. */
export async function findLinuxDistro(search: (args: string[]) => Promise<boolean>): Promise<LinuxDistro> {
  const releases = (await readdir('/etc')).filter((name) => name.endsWith('-release')).map((name) => `/etc/${name}`)
  const searches: [LinuxDistro, ...string[]][] = [
    ['KOS', '-Ei', 'Kylin', '/etc/issue'],
    ['KOS', '-E', 'Kylin', ...releases],
    ['UOS', '-Ei', 'UnionTech', '/etc/issue'],
    ['UOS', '-E', 'UnionTech', ...releases],
    ['UOS', '-Ei', 'UOS', '/etc/issue'],
    ['UOS', '-E', 'UOS', ...releases],
  ]
  const hits = await Promise.all(searches.map(([, ...args]) => search(args)))
  return searches[hits.indexOf(true)]?.[0] ?? 'OTHER'
}

/** Whether `grep` finds something within a second. */
export function grep(args: string[], logger: Logger): Promise<boolean> {
  return new Promise((settle) => {
    const child = spawn('grep', args, { stdio: ['ignore', 'pipe', 'ignore'] })
    const timer = setTimeout(() => {
      logger.info('Linux Distro timeout when running', args)
      child.kill()
      settle(false)
    }, searchWithinMs)
    child.stdout.once('data', () => {
      logger.info('Linux Distro success when greping', args)
      logger.info('Linux Distro hit record', args)
      settle(true)
    })
    child.once('error', (error) => logger.info('Linux Distro error when greping', args, error))
    child.once('close', () => {
      logger.info('Linux Distro close when greping', args)
      clearTimeout(timer)
      settle(false)
    })
  })
}
