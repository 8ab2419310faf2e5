import { ScopedLogger } from '@shared/logger'
import { defaultSettings } from '@shared/settings'
import { FakeShell } from '@shell/testing/FakeShell'
import { writeProgram } from '@shell/testing/writeProgram'
import { mkdir, mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { AccServer } from './AccServer'
import { companionProgram } from './companionPrograms'
import { RestartPolicy } from './RestartPolicy'

let shell: FakeShell
beforeEach(async () => {
  shell = new FakeShell()
  shell.app.userFolder = await mkdtemp(join(tmpdir(), 'storage-driver-'))
  await mkdir(shell.app.path('userData'))
})
afterEach(() => rm(shell.app.userFolder, { recursive: true }))

const isRunning = (pid: number) => {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

test('the driver is started, called over its link, and ended with the app', async () => {
  const companionFolder = join(shell.app.userFolder, 'companions')
  const pidFile = join(shell.app.userFolder, 'pid')
  const main = resolve(import.meta.dirname, '../../../../standins/storage-driver/main.ts')
  const launch = `echo $$ > "${pidFile}"\ncd "${import.meta.dirname}"\nexec "${process.execPath}" --import tsx "${main}" "$@"`
  writeProgram(join(companionFolder, 'accService/dravo-poxlan'), launch)

  const logged: unknown[][] = []
  const logger = new ScopedLogger(({ args }) => logged.push(args), 'app')
  const server = new AccServer(shell, { ...defaultSettings, companionFolder }, logger)
  await new Promise<void>((resolve) => server.wsClient.once('Open', () => resolve()))
  const reply = await server.wsClient.call('acc.storageDriver.mgmtService.getPeerNodesInfo', { metaData: { rule: 0 } })
  expect(reply.peerNodeInfos).not.toHaveLength(0)

  // One that takes long to start is started anew.
  const [, , args] = logged.findLast(([tag]) => tag === 'AccServer start')!
  const { file, logs } = server.getCachePath()
  const port = new URL(server.getUrl()).port
  expect(args).toBe(`websocket app -i 127.0.0.1 -p ${port} -r ${file} -n acc -l ${logs} -si ykr -ic true`)

  const pid = Number(await readFile(pidFile, 'utf8'))
  expect(isRunning(pid)).toBe(true)
  await shell.app.quit()
  await expect.poll(() => isRunning(pid)).toBe(false)
})

test('five failures without a connection restart the driver, after ten restarts ever later', () => {
  const policy = new RestartPolicy()
  const failures = (count: number) => Array.from({ length: count }, () => policy.failed())
  expect(failures(4)).toEqual([undefined, undefined, undefined, undefined])
  policy.opened()
  expect(failures(5)).toEqual([undefined, undefined, undefined, undefined, 5000])

  const delays = Array.from({ length: 13 }, () => {
    policy.opened()
    const delay = failures(5).at(-1)
    policy.restarted()
    return delay
  })
  expect(delays.slice(9)).toEqual([5000, 5000, 55_000, 60_000])
})

test('developers find the programs beside their checkout', () => {
  const find = (env: Record<string, string>, platform: NodeJS.Platform) =>
    companionProgram('/app', 'accService', 'driver', { platform, arch: 'arm64', env, cwd: () => '/work/client/app' })
  expect(find({}, 'linux')).toBe('/app/accService/driver')
  expect(find({}, 'win32')).toBe('/app/accService/driver.exe')
  expect(find({ ENV: 'dev' }, 'linux')).toBe('/work/services/linux/arm64/accService/driver')
  expect(find({ ENV: 'dev' }, 'win32')).toBe('/work/services/win32/accService/driver.exe')
})
