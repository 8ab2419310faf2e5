import type { Servers, Settings } from '@shared/settings'
import { spawn } from 'node:child_process'
import { chmod, mkdir, readFile, rm, writeFile } from 'node:fs/promises'
import { existsSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { createInterface } from 'node:readline'

/** The program that plays each server, and the path below its address. */
const players: Record<keyof Servers, { program: string; path?: string }> = {
  gateway: { program: 'cloud' },
  user: { program: 'cloud' },
  account: { program: 'cloud' },
  cloudStore: { program: 'cloud' },
  messageCentre: { program: 'cloud', path: '/im' },
  analytics: { program: 'cloud' },
  aiLearn: { program: 'cloud' },
  courseware: { program: 'courseware' },
  activity: { program: 'courseware-tools' },
  tools: { program: 'courseware-tools' },
  assets: { program: 'courseware' },
}

/** The programs that services start themselves, by their place in the companion folder. */
const companions = {
  'accService/dravo-poxlan': 'storage-driver',
  'clipboardService/clipboard-event-handler': 'clipboard-watcher',
  'vxService/BoardService.exe': 'board-service',
}

/**
 * Plays everything that the settings leave out with programs of this machine. They end with this process. Returns the
 * settings with every address filled in.
 *
 * With a `host`, the run folder of another client, this one shares its servers: a second teacher in another room of the
 * same school.
 */
export async function startStandIns(
  settings: Settings,
  programs: string,
  runFolder: string,
  host?: string,
): Promise<Settings> {
  const mainOf = (program: string) => join(programs, program, 'main.js')
  const servers = { ...settings.servers }
  const companionFolder = settings.companionFolder || join(runFolder, 'companions')
  const discoveryFolder = settings.discoveryFolder || join(runFolder, 'discovery')
  // Here each program of the demo school says where it is, also those that services start later.
  const school = join(host ?? runFolder, 'demo-school')
  Object.assign(process.env, { DEMO_SCHOOL: school, ...(host && { DEMO_ROOM: '2' }) })

  const missing = (Object.keys(players) as (keyof Servers)[]).filter((name) => !servers[name])
  const needed = new Set(missing.map((name) => players[name].program).filter((program) => existsSync(mainOf(program))))
  // The teacher's files, papers, coursewares and settings are still there at the next start.
  const args: Record<string, string[]> = Object.fromEntries(
    ['cloud', 'courseware', 'classroom'].map((program) => [program, ['--folder', join(runFolder, program)]]),
  )
  const starting = [...needed].map(
    async (program) =>
      [program, await (host ? findProgram(school, program) : startProgram(mainOf(program), args[program]))] as const,
  )

  if (!settings.discoveryFolder) {
    await rm(discoveryFolder, { recursive: true, force: true })
    await mkdir(discoveryFolder, { recursive: true })
    if (existsSync(mainOf('classroom'))) {
      const start = () =>
        startProgram(mainOf('classroom'), args.classroom, { DISCOVERY_FOLDER: discoveryFolder }, restart)
      // The real one is started again by the system.
      const restart = () =>
        void start().then(
          (url) => connectStudents(url, addresses.get('cloud')),
          (error) => console.error(error),
        )
      starting.push(start().then((url) => ['classroom', url]))
    }
  }
  if (!settings.companionFolder) await writeLaunchers(companionFolder, mainOf)

  const addresses = new Map(await Promise.all(starting))
  void connectStudents(addresses.get('classroom'), addresses.get('cloud'))
  for (const name of missing) {
    const { program, path = '' } = players[name]
    const address = addresses.get(program)
    if (address) servers[name] = (path ? address.replace(/^http/, 'ws') : address) + path
  }
  const storage = { ...settings.storage }
  // The storage driver takes a host, and sends the files there itself.
  if (missing.includes('cloudStore') && servers.cloudStore) storage.csEndpoint = new URL(servers.cloudStore).host
  return { ...settings, servers, storage, companionFolder, discoveryFolder }
}

/** The student devices answer exams in the cloud, long after the start. */
async function connectStudents(classroom?: string, cloudUrl?: string) {
  if (!classroom || !cloudUrl) return
  const body = JSON.stringify({ cloudUrl })
  await fetch(`${classroom}/control/set`, { method: 'POST', body }).catch((error: unknown) =>
    console.error('The students of the demo school can hand in no exams:', error),
  )
}

async function findProgram(school: string, program: string): Promise<string> {
  try {
    return JSON.parse(await readFile(join(school, `${program}.json`), 'utf8')).url
  } catch (cause) {
    throw new Error('The demo school is not open. Start the client first, then a second one with --colleague.', {
      cause,
    })
  }
}

/** Resolves with the address that the program prints as a line of JSON. */
function startProgram(
  main: string,
  args: string[] = [],
  env: Record<string, string> = {},
  onCrash = () => {},
): Promise<string> {
  const child = spawn(process.execPath, ['--enable-source-maps', main, ...args], {
    env: { ...process.env, ...env },
    // The program ends when its input closes, however this process ends.
    stdio: ['pipe', 'pipe', 'inherit'],
  })
  return new Promise((resolve, reject) => {
    createInterface(child.stdout).once('line', (line) => {
      resolve(JSON.parse(line).url)
      child.once('exit', (code) => code !== 0 && onCrash())
    })
    child.once('error', reject)
    child.once('exit', (code) => reject(new Error(`${main} ended with code ${code} before it was ready.`)))
  })
}

async function writeLaunchers(folder: string, mainOf: (program: string) => string) {
  for (const [place, program] of Object.entries(companions)) {
    const launcher = join(folder, place)
    await mkdir(dirname(launcher), { recursive: true })
    // "exec" lets a kill reach the program itself.
    await writeFile(launcher, `#!/bin/sh\nexec "${process.execPath}" --enable-source-maps "${mainOf(program)}" "$@"\n`)
    await chmod(launcher, 0o755)
  }
}
