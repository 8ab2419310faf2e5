import dayjs from 'dayjs'
import { existsSync } from 'node:fs'
import { readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { type ArchiveEntry, getCachePath } from '../transfers'

interface LogFolder {
  /** Its name in the bundle. */
  name: string
  path: string
  /** The log in use. Older ones carry their day in their name. */
  current?: string
  dayFormat: 'YYYY-MM-DD' | 'YYYYMMDD'
}

const days = 7

/** What is sent when the cloud asks for the logs of this machine: those of the last seven days. */
export async function getLogFiles(
  userData: string,
  serviceLogs = serviceLogRoot(),
  today = new Date(),
): Promise<ArchiveEntry[]> {
  const folders: LogFolder[] = [
    { name: 'app', path: join(userData, 'logs'), current: 'app.log', dayFormat: 'YYYY-MM-DD' },
    ...[
      { folder: 'quendal/log/DravoMirabolTeacher', current: 'quendal.log' },
      { folder: 'screen-broadcast/log', current: 'screen-broadcast.log' },
    ].map(({ folder, current }) => ({
      name: `cpp_${current}`,
      path: join(serviceLogs, folder),
      current,
      dayFormat: 'YYYYMMDD' as const,
    })),
    { name: 'poxlan', path: getCachePath(userData).logs, dayFormat: 'YYYY-MM-DD' },
  ]
  return (await Promise.all(folders.map((folder) => logsOf(folder, today)))).flat()
}

async function logsOf({ name, path, current, dayFormat }: LogFolder, today: Date): Promise<ArchiveEntry[]> {
  const dates = Array.from({ length: days }, (_, ago) => dayjs(today).subtract(ago, 'day').format(dayFormat))
  // A service that was never installed has no folder.
  const entries = await readdir(path, { withFileTypes: true }).catch(() => [])
  const dated = entries
    .filter((entry) => entry.isFile() && entry.name !== current && dates.some((date) => entry.name.includes(date)))
    .map((entry) => entry.name)
  return [...(current ? [current] : []), ...dated]
    .map((file) => ({ name: `${name}/${file}`, path: join(path, file) }))
    .filter((file) => existsSync(file.path))
}

function serviceLogRoot() {
  return process.platform === 'win32' ? join(process.env.ProgramData ?? '', 'Dravo') : '/var/tmp/data/dravo/'
}
