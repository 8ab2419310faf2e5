import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { expect, test } from 'vitest'

const root = fileURLToPath(new URL('..', import.meta.url))
const files = readdirSync(root, { encoding: 'utf8', recursive: true })
const read = (ending: string) =>
  files
    .filter((file) => file.endsWith(ending))
    .map((file) => ({ file, content: readFileSync(`${root}/${file}`, 'utf8') }))

/** Each element type is a family of its own. What `ui`, `core` and `play` style is there for all. */
const familyOf = (file: string) => /^elements\/[^/]+/.exec(file)?.[0]
const isForSeveral = (name: string) => name.startsWith('orvu')

test('no element type styles a class name that others use as well', () => {
  const sources = read('.tsx')
  const collisions = read('.css').flatMap(({ file, content }) => {
    if (!familyOf(file)) return []
    const bareNames = [...content.matchAll(/^\.([\w-]+)(?:,| \{)$/gm)].map(([, name]) => name)
    return [...new Set(bareNames)]
      .filter((name) => !isForSeveral(name))
      .flatMap((name) => {
        const isUsed = new RegExp(`className="(?:[^"]* )?${name}[ "]`)
        const others = sources.filter((source) => familyOf(source.file) !== familyOf(file))
        return others.filter((other) => isUsed.test(other.content)).map((other) => `.${name}: ${file}, ${other.file}`)
      })
  })
  expect(collisions).toEqual([])
})
