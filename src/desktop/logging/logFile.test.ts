/*
 * Checks on real files how `LogFile` begins, fills up and starts again, how `archiveName` picks a
 * name, and what `removeOldLogs` deletes. Each test has a temporary folder of its own. Limits of
 * 10 bytes make a single line enough to fill a log.
 */
import { mkdir, mkdtemp, readdir, readFile, rm, utimes, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { archiveName, LogFile } from './LogFile'
import { removeOldLogs } from './removeOldLogs'

let folder: string
beforeEach(async () => void (folder = await mkdtemp(join(tmpdir(), 'logs-'))))
afterEach(() => rm(folder, { recursive: true }))

test('a full file is kept under a free name of the day, and nothing is lost', async () => {
  const log = new LogFile(join(folder, 'app.log'), 10)
  // The size is checked before a line is written, so a line is never split and may pass the limit.
  // "first line" and its line break are 11 bytes, so the second line already begins a new file,
  // and so does the third.
  for (const line of ['first line', 'second line', 'third']) log.write(line)

  // The shortest name is the log in use; the day and then the number make the others longer, in
  // the order they were filled.
  const [third, ...full] = (await readdir(folder)).sort((a, b) => a.length - b.length)
  expect(third).toBe('app.log')
  expect(full).toEqual([expect.stringMatching(/^app_\d{4}-\d\d-\d\d\.log$/), expect.stringMatching(/_1\.log$/)])
  const texts = await Promise.all([...full, third].map((name) => readFile(join(folder, name), 'utf8')))
  expect(texts).toEqual(['first line\n', 'second line\n', 'third\n'])
})

test('a full log whose folder has been deleted begins anew', async () => {
  const log = new LogFile(join(folder, 'logs/app.log'), 10)
  log.write('first line')
  await rm(join(folder, 'logs'), { recursive: true })
  // The log is full, so this write makes the folder and the file again. A log below its limit
  // would keep its open file.
  log.write('second')
  expect(await readFile(join(folder, 'logs/app.log'), 'utf8')).toBe('second\n')
})

for (const [what, entry] of [
  ['a file in place of its folder', 'logs'],
  ['a folder in its own place', 'logs/app.log/x'],
] as const)
  test(`${what} doesn’t keep the log from beginning`, async () => {
    // For `logs` this makes nothing new, as its parent is the test's folder. For `logs/app.log/x`
    // it makes a folder where the log belongs, which is then renamed like a full log.
    await mkdir(join(folder, dirname(entry)), { recursive: true })
    await writeFile(join(folder, entry), '')
    new LogFile(join(folder, 'logs/app.log')).write('first line')
    expect(await readFile(join(folder, 'logs/app.log'), 'utf8')).toBe('first line\n')
  })

test('where nothing can be written there is no log, and nothing fails', async () => {
  await writeFile(join(folder, 'taken'), '')
  // `taken` is a file, so no folder can be made below it.
  const log = new LogFile(join(folder, 'taken/logs/app.log'))
  expect(() => log.write('first line')).not.toThrow()
})

test('an archive gets the smallest free number', () => {
  const taken = ['app.log', 'app_2026-12-21.log', 'app_2026-12-21_1.log', 'app_2026-12-21_3.log']
  // Numbers are tried from 1 upwards, so the gap at 2 is filled although 3 is taken.
  expect(archiveName('app.log', taken, new Date(2026, 11, 21))).toBe('app_2026-12-21_2.log')
})

test('logs that nobody has read for 14 days go, except the one in use', async () => {
  const now = Date.now()
  const day = 24 * 60 * 60 * 1000
  await mkdir(join(folder, 'folder'))
  for (const [name, days] of Object.entries({ 'app.log': 40, 'old.log': 15, 'fresh.log': 13, 'upload_log.zip': 20 })) {
    await writeFile(join(folder, name), '')
    // The first date is the last reading, the second the last change. All were changed just now,
    // so only the reading can make them old.
    await utimes(join(folder, name), new Date(now - days * day), new Date(now))
  }
  await removeOldLogs(folder, 'app.log', now)
  expect((await readdir(folder)).sort()).toEqual(['app.log', 'folder', 'fresh.log'])
})
