import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'

const project = resolve(import.meta.dirname, '../..')

/** The places that a rule complains about in the files, by name and text. */
function complaints(rules: object, files: Record<string, string[]>) {
  const folder = mkdtempSync(join(tmpdir(), 'layers-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const config = { jsPlugins: [join(project, 'tools/lint/layers.js')], categories: { correctness: 'off' }, rules }
  for (const [name, lines] of Object.entries({ ...files, '.oxlintrc.json': [JSON.stringify(config)] })) {
    mkdirSync(dirname(join(folder, name)), { recursive: true })
    writeFileSync(join(folder, name), lines.join('\n'))
  }
  const { stdout } = spawnSync(join(project, 'node_modules/.bin/oxlint'), ['--format', 'unix', 'src'], {
    cwd: folder,
    encoding: 'utf8',
  })
  return stdout.match(/src\/[\w/.]+:\d+/g)?.toSorted()
}

test('code may be imported from the own layer and those below, types from everywhere', () => {
  const options = {
    folder: 'src',
    alias: '@src/',
    layers: ['low', 'high'],
    exceptions: [{ from: 'low/page.ts', to: 'high/fonts.css', reason: 'It shows them.' }],
  }
  const places = complaints(
    { 'layers/imports-run-down': ['error', options] },
    {
      'src/low/inner/low.ts': [
        "import type { A } from '../../high/a'",
        "import { type B } from '../../high/b'",
        "import { c } from '../../high/c'",
        "import '@src/high/d.css'",
        "export * from '../../high/e'",
        "export { f } from '../high/f'",
        "export const load = () => import('../../high/g')",
        "import { shared } from '../../../shared/high'",
      ],
      'src/low/page.ts': ["import '../high/fonts.css'"],
      'src/high/high.ts': ["import { low } from '../low/inner/low'", "import { lost } from '../unlisted/lost'"],
    },
  )
  expect(places).toEqual([
    'src/high/high.ts:2',
    'src/low/inner/low.ts:3',
    'src/low/inner/low.ts:4',
    'src/low/inner/low.ts:5',
    'src/low/inner/low.ts:7',
  ])
})

test('what lies outside the features, but in the pages, is imported by its alias', () => {
  const options = { folder: 'src/pages/features', alias: '@pages/', aliasFolder: 'src/pages' }
  const places = complaints(
    { 'layers/alias-leads-out': ['error', options] },
    {
      'src/pages/features/login/login.ts': [
        "import { a } from '@pages/stores'",
        "import { b } from '../teaching'",
        "import type { C } from '../../stores'",
        "import { d } from '../../../shared/d'",
      ],
    },
  )
  expect(places).toEqual(['src/pages/features/login/login.ts:3'])
})
