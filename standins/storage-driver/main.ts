import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { roomOfProgram } from '../frame/roomOfProgram'
import { runAlone } from '../frame/runAlone'
import { createStorageDriver } from './storageDriver'

/** Started as `websocket app -i IP -p PORT -r CACHE`, with more flags that change nothing here. */
function flag(name: string) {
  const index = process.argv.indexOf(name)
  return index < 0 ? undefined : process.argv[index + 1]
}

const cacheFolder = flag('-r') ?? join(tmpdir(), 'storage-driver')

const { DEMO_SCHOOL: school } = process.env
const storageDriver = createStorageDriver({
  folder: join(cacheFolder, 'files'),
  room: roomOfProgram(),
  networkFolder: school && join(school, 'network'),
})

await runAlone(storageDriver, { host: flag('-i'), port: Number(flag('-p') ?? 0) })
