/*
 * Times how long `writeArchive` takes to bundle five generated logs, and reports it beside the
 * time `gzip` needs for the same files.
 */
import { execFile } from 'node:child_process'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { test } from 'vitest'
import { report } from '../../../tools/benchmark'
import { writeArchive } from '../transfers'

const fileCount = 5
const bytesEach = 20e6

test('logs are bundled about as fast as they can be compressed', async (context) => {
  const folder = await mkdtemp(join(tmpdir(), 'bundle-'))
  // The changing numbers keep the lines from being identical, which would compress far better than
  // varied text.
  const line = (n: number) => `2027-01-01 08:00:00.${n % 1000} [info] (app:iotService) connecting iot.... ${n * 7919}\n`
  // The fraction is dropped: 20e6 / 72 gives 277,777 lines.
  const lines = Array.from({ length: bytesEach / 72 }, (_, n) => line(n)).join('')
  const names = Array.from({ length: fileCount }, (_, n) => `app_${n}.log`)
  for (const name of names) await writeFile(join(folder, name), lines)

  const timeOf = async (work: () => Promise<unknown>) => {
    const start = performance.now()
    await work()
    return (performance.now() - start) / 1000
  }
  const entries = names.map((name) => ({ name, path: join(folder, name) }))
  const figure = await timeOf(() => writeArchive(join(folder, 'bundle.zip'), entries))
  // Runs after the archive is done, so the two don't compete for the machine. `-1` is gzip's
  // fastest level, and `-k` keeps the logs.
  const floor = await timeOf(() => promisify(execFile)('gzip', ['-1', '-k', ...names], { cwd: folder }))
  report(context, { name: 'log bundle, 100 MB', figure, floor, unit: 's' })
  await rm(folder, { recursive: true })
})
