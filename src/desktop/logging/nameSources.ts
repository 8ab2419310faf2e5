import { readFileSync } from 'node:fs'
import { SourceMap } from 'node:module'

/** Where a page's error stands in the built files: "http://app.localhost/assets/index-Ab12.js:1:2345". */
export const builtPlace = /https?:\/\/([\w.-]+\.localhost)(?::\d+)?\/([\w./-]+\.js):(\d+):(\d+)/g

/** Reads the maps of the built files. `folders` has, by the name of a host, the folder from which it serves its files. */
export function createSourceNamer(folders: Record<string, string>) {
  const maps = new Map<string, SourceMap | undefined>()

  function mapOf(file: string): SourceMap | undefined {
    try {
      return new SourceMap(JSON.parse(readFileSync(`${file}.map`, 'utf8')))
    } catch {
      // The files of an older build may be gone; then the place stays as it is.
      return undefined
    }
  }

  function sourceOf(place: string, host: string, path: string, line: string, column: string) {
    const file = `${folders[host]}/${path}`
    if (!maps.has(file)) maps.set(file, mapOf(file))
    const entry = maps.get(file)?.findEntry(Number(line) - 1, Number(column) - 1)
    if (!entry || !('originalSource' in entry)) return place
    return `${entry.originalSource.replace(/^(\.\.?\/)+/, '')}:${entry.originalLine + 1}`
  }

  return (text: string) => text.replace(builtPlace, sourceOf)
}
