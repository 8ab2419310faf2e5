type Node = Record<string, unknown>

const isNode = (value: unknown): value is Node => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Likely contents of a field, by its name. */
const guesses: [RegExp, () => unknown][] = [
  [/^(Is|Has|Can|Show|Keep|Enable|Use)[A-Z]/, () => 'True'],
  [/(Brush|Background|Foreground|Fill|Stroke)$/, () => ({ ColorBrush: '#FF112233' })],
  [/Color$/, () => '#FF112233'],
  [/(Source|Uri|Audio|Image)$/, () => 'id://picture'],
  [/(Margin|Bounds|Viewbox|Viewport|Region)$/, () => '1,2,3,4'],
  [/(Point|Center|Size|Origin|Offset)$/, () => '3,4'],
  [/(Transform|Matrix)$/, () => '1,0,0,1,2,3'],
  [/^(Id|ID|Name|Title|Text|Key|Url|Hyperlink)$/, () => 'filled'],
  [/Effects$/, () => [{ DropShadow: { Offset: '3', ShadowBrush: { ColorBrush: '#FF112233' } } }]],
  [/./, () => '7'],
]

/**
 * Puts a value into every field that a reader asks for and the sample lacks, so that each field of the format is there.
 * Fields whose guess keeps the reader from working are taken out again.
 */
export function fillStored(sample: Node, read: (node: Node) => unknown): Node {
  const filled = structuredClone(sample)
  const asked: { node: Node; name: string }[] = []
  const seen = new Map<object, object>()
  const watch = (value: unknown): unknown => {
    if (typeof value !== 'object' || value === null) return value
    let proxy = seen.get(value)
    if (!proxy) {
      proxy = new Proxy(value, {
        get(node, name, receiver) {
          if (typeof name === 'string' && isNode(node) && /^[A-Z]/.test(name) && !Object.hasOwn(node, name))
            asked.push({ node, name })
          return watch(Reflect.get(node, name, receiver))
        },
      })
      seen.set(value, proxy)
    }
    return proxy
  }
  const works = () => {
    try {
      return read(structuredClone(filled)) !== undefined
    } catch {
      return false
    }
  }
  read(watch(filled) as Node)
  for (const { node, name } of asked) {
    if (Object.hasOwn(node, name)) continue
    node[name] = guesses.find(([pattern]) => pattern.test(name))![1]()
    if (!works()) delete node[name]
  }
  return filled
}
