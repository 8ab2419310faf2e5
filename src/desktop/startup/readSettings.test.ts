import { defaultSettings } from '@shared/settings'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { readSettings } from './readSettings'

const folder = await mkdtemp(join(tmpdir(), 'settings-'))
afterAll(() => rm(folder, { recursive: true }))

test('the settings file changes what it names, for its run mode', async () => {
  const file = join(folder, 'settings.json')
  await writeFile(file, '{"test": {"servers": {"gateway": "https://gateway.example"}, "notices": {"legal": ["a"]}}}')
  expect(await readSettings(file, 'test')).toEqual({
    ...defaultSettings,
    servers: { ...defaultSettings.servers, gateway: 'https://gateway.example' },
    notices: { ...defaultSettings.notices, legal: ['a'] },
  })
  expect(await readSettings(file, undefined)).toEqual(defaultSettings)
})

for (const [what, text, reason] of [
  ['is no JSON', '{"test": ', /JSON/],
  ['misspells a server', '{"test": {"servers": {"gatwey": "https://gateway.example"}}}', /"gatwey"[^]*test\.servers/],
  ['misspells the run mode', '{"tets": {}}', /"tets"/],
  ['gives a server no text', '{"test": {"servers": {"gateway": 1}}}', /string[^]*test\.servers\.gateway/],
] as const) {
  test(`a settings file that ${what} is refused with the reason`, async () => {
    const file = join(folder, 'bad.json')
    await writeFile(file, text)
    await expect(readSettings(file, 'test')).rejects.toThrow(reason)
    await expect(readSettings(file, 'test')).rejects.toThrow(file)
  })
}
