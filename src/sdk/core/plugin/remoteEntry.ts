type Done = (event: { type: string; target?: { src: string } }) => void

/** Fetches a part of a remote component, has it run and tells those who wait for it. */
export type LoadChunk = (url: string, done: Done, run: (script: string) => void) => void

/** `isAllowed` says whether a part may come from that address. */
export function chunkLoader(fetchScript: (url: string) => Promise<string>): LoadChunk {
  const waiting = new Map<string, Done[]>()
  return (url, done, run) => {
    const others = waiting.get(url)
    if (others) {
      others.push(done)
      return
    }
    waiting.set(url, [done])
    const finish = (type: string) => {
      const all = waiting.get(url)!
      waiting.delete(url)
      for (const each of all) each({ type, target: { src: url } })
    }
    fetchScript(url)
      .then(run)
      .then(
        () => finish('load'),
        () => finish('error'),
      )
  }
}

const LOAD = '__loadChunk'
const READABLE_START = '(url, done, key, chunkId) => {'
const READABLE_END = 'document.head.appendChild(script);'
const COMPACT_START = 'l=(t,n,o,a)=>'
const COMPACT_END = 'r=e=>{"undefined"'

/**
 * An entry adds its parts to the page as script elements, which would run outside of the sandbox. Here its loader is
 * replaced by one that evaluates them in place.
 */
export function withOwnChunkLoader(entry: string): string {
  const start = entry.indexOf(READABLE_START)
  const end = entry.indexOf(READABLE_END, start)
  if (start >= 0 && end >= 0)
    // The end of the function is still there.
    return `${entry.slice(0, start)}function l(url, done, key, chunkId) {
      ${LOAD}(url, done, (script) => eval(script));${entry.slice(end + READABLE_END.length)}`

  const compactStart = entry.indexOf(COMPACT_START)
  // The next definition begins with the name of its object and a dot.
  const compactEnd = entry.indexOf(COMPACT_END, compactStart) - 2
  if (compactStart < 0 || compactEnd < compactStart)
    throw new Error('The script loader of the remote entry was not found, so its parts could not be kept apart.')
  const loader = `l=(t,n,o,a)=>{${LOAD}(t,n,(script)=>eval(script))},`
  return entry.slice(0, compactStart) + loader + entry.slice(compactEnd)
}

/** The entry, and then what makes its container give out the component. */
export function remoteScript(entry: string, containerName: string): string {
  // The name becomes part of the script.
  if (!/^[\w$]+$/.test(containerName)) throw new Error(`"${containerName}" is no name for a remote component.`)
  return `${withOwnChunkLoader(entry)}
    ;__injectShareScope(__share_scopes);
    ${containerName}.init(__shareScopes[__share_scopes]);
    return ${containerName}.get("./component");`
}
