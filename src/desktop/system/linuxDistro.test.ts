/*
 * Runs the search for the distribution on temporary folders, with one test for each row of a table
 * of files and expected results.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { findLinuxDistro } from './linuxDistro'

// In the third row UnionTech stands in the greeting, yet Kylin is looked for first in both places.
// In the fourth, lower-case 'uos' misses because release files are compared with regard to case.
for (const [what, files, distro] of [
  ['a greeting in any case', { issue: 'KYLIN V10' }, 'KOS'],
  ['a release file', { issue: 'Welcome', 'uos-release': 'NAME="UOS"' }, 'UOS'],
  ['both, where the first name counts', { issue: 'UnionTech', 'os-release': 'NAME="Kylin"' }, 'KOS'],
  ['a release file in another case', { 'os-release': 'ID=uos' }, 'OTHER'],
  ['nothing', {}, 'OTHER'],
] as const) {
  test(`the distribution is known by ${what}`, async () => {
    const folder = await mkdtemp(join(tmpdir(), 'distro-'))
    onTestFinished(() => rm(folder, { recursive: true }))
    for (const [name, text] of Object.entries(files)) await writeFile(join(folder, name), text)
    expect(await findLinuxDistro(folder)).toBe(distro)
  })
}
