/*
 * Builds a small minified file with its map and checks that `createSourceNamer` leads an error's
 * place back to the source.
 */
import { build } from 'esbuild'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { createSourceNamer } from './nameSources'

test('places in built files become places in the source, as far as their maps are there', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'built-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const source = join(folder, 'wall.ts')
  writeFileSync(source, 'const seats = 12\n\nexport function fail() {\n  throw new Error(`${seats}`)\n}\n')
  const outfile = join(folder, 'index-Ab12.js')
  const { outputFiles } = await build({ entryPoints: [source], outfile, minify: true, sourcemap: true, write: false })
  for (const { path, text } of outputFiles) writeFileSync(path, text)
  // Columns in stack traces count from 1, and the minified code stands on one line, so the index
  // in the whole text will do.
  const column = outputFiles.find(({ path }) => path === outfile)!.text.indexOf('throw') + 1

  const name = createSourceNamer({ 'app.localhost': folder })
  // The port isn't part of the host's name in `folders`. The `throw` is on the fourth line of
  // `wall.ts`.
  expect(name(`at o (http://app.localhost:4100/index-Ab12.js:1:${column})`)).toBe('at o (wall.ts:4)')
  const old = 'at o (http://app.localhost/index-old.js:1:20)'
  // Without a map the text stays as it is.
  expect(name(old)).toBe(old)
})
