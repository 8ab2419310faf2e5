/*
 * Tries the handling of the app's data folder on real folders: its access rights, leftovers,
 * entries of the wrong kind, and the lock that lets one instance run. Each test gets a new
 * temporary folder, which is removed when it finishes. Creating an `App`, taking its lock and
 * preparing a browser profile are separate steps, and the tests check what each has done to the
 * disk.
 */
import fs from 'node:fs'
import { chmod, mkdir, mkdtemp, readdir, readFile, rm, stat, symlink, writeFile } from 'node:fs/promises'
import { syncBuiltinESMExports } from 'node:module'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { App } from './app/App.ts'
import { prepareProfile } from './browser/profile.ts'
import { InstanceLock, lockAddress } from './instance/InstanceLock.ts'

let profile: string
beforeEach(async () => {
  profile = await mkdtemp(join(tmpdir(), 'private-'))
  onTestFinished(() => rm(profile, { recursive: true, force: true }))
})

/**
 * The callbacks do nothing, so an app can be created, locked and quit within the test's own
 * process.
 */
const appIn = (folder: string) =>
  new App(
    { name: 'test', version: '1', profile: folder, pages: '', exit: () => {} },
    async () => ({ ready: Promise.resolve() }),
    async () => {},
  )

test('a profile that others could read is closed, and temporary files of the last run are gone', async () => {
  const leftover = join(profile, 'temp', 'desktop.png')
  await mkdir(join(profile, 'temp'))
  await writeFile(leftover, '')
  // `mkdtemp` makes folders that only their owner can enter, so this one has to be opened up
  // before the check means anything.
  await chmod(profile, 0o755)

  const app = appIn(profile)
  // The mask drops the bits for the kind of entry: 0o40700 becomes 0o700. Creating the app is
  // enough for this; the lock comes later.
  expect((await stat(profile)).mode & 0o777).toBe(0o700)
  await app.lock(() => {})
  // Shows that the leftover lies in the very folder that the app uses for temporary files.
  expect(join(app.path('temp'), 'desktop.png')).toBe(leftover)
  await expect(stat(leftover)).rejects.toThrow('ENOENT')
  await app.quit()
})

test('a profile that is no folder is refused with what to do', async () => {
  const file = join(profile, 'taken')
  await writeFile(file, '')
  expect(() => appIn(file)).toThrow(`${file} can't be used for the app's data: there is a file in its place. Move it`)
})

test('entries of the profile that can’t be used are moved aside', async () => {
  // Each entry is of the wrong kind: a folder in place of the key file, a file in place of a
  // folder, a link that leads nowhere, and a folder in place of the preferences file.
  await mkdir(join(profile, 'instance-key'))
  await writeFile(join(profile, 'browser'), 'not a folder')
  await symlink('nowhere', join(profile, 'link'))
  await mkdir(join(profile, 'other/Default/Preferences'), { recursive: true })

  const app = appIn(profile)
  expect(await app.lock(() => {})).toBe(true)
  await app.quit()
  for (const browser of ['browser', 'other', 'link']) {
    await prepareProfile(join(profile, browser))
    expect(JSON.parse(await readFile(join(profile, browser, 'Default/Preferences'), 'utf8'))).toHaveProperty('profile')
  }
  // The dot leaves out the new `browser` folder and finds the old file, whose content must have
  // survived the move.
  const [aside] = (await readdir(profile)).filter((name) => name.startsWith('browser.'))
  expect(await readFile(join(profile, aside), 'utf8')).toBe('not a folder')
})

test('files that the administrator has left don’t close the databases of pages', async () => {
  const [sound, spoilt] = ['sound', 'spoilt'].map((name) => join(profile, 'Default/IndexedDB', name))
  for (const database of [sound, spoilt]) await mkdir(database, { recursive: true })
  await writeFile(join(sound, 'CURRENT'), '')
  await writeFile(join(spoilt, 'closed'), '')
  // The tests may run as the administrator, to whom nothing is closed.
  const { accessSync } = fs
  // Only files named `closed` are refused; other paths go to the real function, which was taken
  // before the spy replaced it.
  vi.spyOn(fs, 'accessSync').mockImplementation((path, mode) => {
    if (basename(String(path)) === 'closed') throw Object.assign(new Error('closed'), { code: 'EACCES' })
    accessSync(path, mode)
  })
  // Named imports of `node:fs` keep the real function until the exports are synced, so this is
  // needed after the spy is set and again after it is removed.
  syncBuiltinESMExports()
  onTestFinished(() => {
    vi.restoreAllMocks()
    syncBuiltinESMExports()
  })
  await prepareProfile(profile)
  expect(await readdir(sound)).toEqual(['CURRENT'])
  // The unreadable file is renamed within its database, not deleted, while the sound database
  // stays as it was.
  expect(await readdir(spoilt)).toEqual([expect.stringMatching(/^closed\.unusable/)])
})

test('another user who holds the name of the lock neither keeps the app from starting nor hears its arguments', async () => {
  const heard: string[][] = []
  // Each call acts as another start of the app with the same profile. Its lock is released at the
  // end of the test, even if a check fails.
  const take = () => {
    const lock = new InstanceLock(profile)
    onTestFinished(() => lock.release())
    return { lock, isFirst: lock.take(['--hidden'], (args) => heard.push(args)) }
  }
  const first = take()
  expect(await first.isFirst).toBe(true)
  const name = lockAddress(await readFile(join(profile, 'instance-key'), 'utf8'))
  // Frees the name, which the stranger could not listen on otherwise.
  first.lock.release()

  let stolen = ''
  // Keeps all that it is sent and greets every caller with "heard", as if it had taken the
  // arguments.
  const stranger = createServer((socket) => socket.on('data', (text) => (stolen += text)).write('heard\n'))
  await new Promise<void>((resolve) => stranger.listen(name, resolve))
  onTestFinished(() => void stranger.close())

  expect(await take().isFirst).toBe(true)
  // The second lock is still held, so this third start isn't the first, and its arguments reach
  // the second one. That is the single entry in `heard`.
  expect(await take().isFirst).toBe(false)
  expect(heard).toEqual([['--hidden']])
  // One line of word characters is all that the stranger got. `--hidden` would not match, as `\w`
  // takes no hyphens.
  expect(stolen).toMatch(/^\w+\n$/)
})
