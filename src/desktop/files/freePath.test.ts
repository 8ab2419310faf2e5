/*
 * Checks that freePath finds names that are neither taken nor too long, using real files in a
 * temporary folder, and that replaceRefused changes names only for Windows.
 */
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { freePath, replaceRefused } from './freePath'

const folder = await mkdtemp(join(tmpdir(), 'free-path-'))
afterAll(() => rm(folder, { recursive: true }))

test('a new file gets a place of its own, and a name that the machine can write', async () => {
  const write = async (name: string) => {
    const path = freePath(join(folder, name))
    await writeFile(path, '')
    return basename(path)
  }
  expect([await write('说明.txt'), await write('说明.txt'), await write('说明.txt')]).toEqual([
    '说明.txt',
    '说明 (1).txt',
    '说明 (2).txt',
  ])
  await mkdir(join(folder, 'v1.2'))
  expect(basename(freePath(join(folder, 'v1.2')))).toBe('v1 (1).2')

  const long = `${'课'.repeat(90)}.docx`
  // Counted in bytes, 83 characters of three and ".docx" make 254 of 255. The second name first
  // leaves 7 for a number, so 248 less 5 has room for 81 characters.
  expect([await write(long), await write(long)]).toEqual([`${'课'.repeat(83)}.docx`, `${'课'.repeat(81)} (1).docx`])
})

test('signs that Windows refuses are replaced there', () => {
  expect(replaceRefused('三年级:1班?', 'win32')).toBe('三年级_1班_')
  expect(replaceRefused('第1课. ', 'win32')).toBe('第1课_')
  expect(replaceRefused('三年级:1班', 'linux')).toBe('三年级:1班')
})
