import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'

const project = resolve(import.meta.dirname, '../..')

test('code may be imported from the own layer and those below, types from everywhere', () => {
  const folder = mkdtempSync(join(tmpdir(), 'layers-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const write = (name: string, text: string) => {
    mkdirSync(dirname(join(folder, name)), { recursive: true })
    writeFileSync(join(folder, name), text)
  }
  const options = {
    folder: 'src',
    alias: '@src/',
    layers: ['low', 'high'],
    exceptions: [{ from: 'low/page.ts', to: 'high/fonts.css', reason: 'It shows them.' }],
  }
  const config = {
    jsPlugins: [join(project, 'tools/lint/layers.js')],
    categories: { correctness: 'off' },
    rules: { 'layers/imports-run-down': ['error', options] },
  }
  write('.oxlintrc.json', JSON.stringify(config))
  write(
    'src/low/inner/low.ts',
    [
      "import type { A } from '../../high/a'",
      "import { type B } from '../../high/b'",
      "import { c } from '../../high/c'",
      "import '@src/high/d.css'",
      "export * from '../../high/e'",
      "export { f } from '../high/f'",
      "export const load = () => import('../../high/g')",
      "import { shared } from '../../../shared/high'",
    ].join('\n'),
  )
  write('src/low/page.ts', "import '../high/fonts.css'")
  write('src/high/high.ts', "import { low } from '../low/inner/low'\nimport { lost } from '../unlisted/lost'")

  const { stdout } = spawnSync(join(project, 'node_modules/.bin/oxlint'), ['--format', 'unix', 'src'], {
    cwd: folder,
    encoding: 'utf8',
  })
  const places = stdout.match(/src\/[\w/.]+:\d+/g)?.toSorted()
  expect(places).toEqual([
    'src/high/high.ts:2',
    'src/low/inner/low.ts:3',
    'src/low/inner/low.ts:4',
    'src/low/inner/low.ts:5',
    'src/low/inner/low.ts:7',
  ])
})
