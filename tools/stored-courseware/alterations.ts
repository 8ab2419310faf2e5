type Node = Record<string, unknown>

export interface Alteration {
  what: string
  /** Where, as names from the top. */
  path: string
  element: Node
}

const isNode = (value: unknown): value is Node => typeof value === 'object' && value !== null && !Array.isArray(value)

/** What stands in the place of a field that another program, or a damaged disk, has written. */
const replacements: [what: string, value: unknown][] = [
  ['empty', ''],
  ['a text', 'odd'],
  ['a number', '-1.5'],
  ['an unknown kind', { NewerKind: { Source: 'id://picture', Depth: '3' } }],
  ['an unknown list', [{ NewerItem: { Id: 'n1', Depth: '3' } }, { NewerItem: 'odd' }]],
]

/** The stored element with one thing changed at a time, for each of its fields. */
export function* alterations(element: Node): Generator<Alteration> {
  for (const path of pathsIn(element)) {
    const alter = (what: string, change: (parent: Node | unknown[], name: string) => void): Alteration => {
      const copy = structuredClone(element)
      const parent = path.slice(0, -1).reduce<any>((node, name) => node[name], copy)
      change(parent, path.at(-1)!)
      return { what, path: path.join('.'), element: copy }
    }
    yield alter('missing', (parent, name) => {
      if (Array.isArray(parent)) parent.splice(Number(name), 1)
      else delete parent[name]
    })
    for (const [what, value] of replacements)
      yield alter(
        what,
        (parent, name) => void ((parent as Node)[name] = Array.isArray(parent) ? { Odd: value } : value),
      )
    yield alter('an unknown one beside it', (parent) => {
      if (Array.isArray(parent)) parent.push({ NewerItem: { Id: 'n1', Source: 'id://picture' } })
      else parent.Newer = { Deep: { Link: 'id://picture' } }
    })
  }
}

/** Below the element's own kind, whose name tells what it is. */
function* pathsIn(element: Node): Generator<string[]> {
  const [kind] = Object.keys(element)
  yield* below(element[kind], [kind])
}

function* below(value: unknown, path: string[]): Generator<string[]> {
  if (!isNode(value) && !Array.isArray(value)) return
  for (const name of Object.keys(value)) {
    yield [...path, name]
    yield* below((value as Node)[name], [...path, name])
  }
}
