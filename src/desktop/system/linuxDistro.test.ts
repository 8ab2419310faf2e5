import { ScopedLogger } from '@shared/logger'
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { findLinuxDistro, grep } from './linuxDistro'

for (const [word, distro] of [
  ['Kylin', 'KOS'],
  ['UOS', 'UOS'],
  ['Debian', 'OTHER'],
] as const) {
  test(`a release file that names ${word} means ${distro}`, async () => {
    expect(await findLinuxDistro(async ([, searched]) => searched === word)).toBe(distro)
  })
}

test.skipIf(process.platform === 'win32')('a search that hangs is given up after a second', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'distro-'))
  const pipe = join(folder, 'pipe')
  execFileSync('mkfifo', [pipe])
  const logger = new ScopedLogger(() => {}, 'app')
  expect(await grep(['-E', 'x', pipe], logger)).toBe(false)
  expect(await grep(['-E', 'findLinuxDistro', import.meta.filename], logger)).toBe(true)
  expect(await grep(['-E', 'x', join(folder, 'none')], logger)).toBe(false)
  rmSync(folder, { recursive: true })
})
