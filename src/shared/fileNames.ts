/** Paths and names of files, for pages too, which have no path module. `separator` is "/" or "\". */

export function joinPath(separator: string, parts: string[]): string {
  const joined = parts.filter(Boolean).join(separator)
  // A doubled separator counts only in front, where Windows begins the name of another machine with it.
  return separator === '/' ? joined.replace(/\/+/g, '/') : joined.replace(/(?<=.)[\\/]+/g, '\\')
}

export function baseName(separator: string, path: string): string {
  return splitPath(separator, path).at(-1) ?? ''
}

/** The pieces of the folder that the path lies in. */
export function folderPieces(separator: string, path: string): string[] {
  const end = path.lastIndexOf(separator)
  return end < 0 ? [] : path.slice(0, end).split(separator)
}

function splitPath(separator: string, path: string) {
  return path.split(separator === '/' ? '/' : /[\\/]/).filter(Boolean)
}

export function normalizeFileName(namesInUse: Iterable<string>, name: string): string {
  const used = new Set(namesInUse)
  return freeFileName(name, (free) => !used.has(free))
}

/** The name itself when it is free, else the first free one of "name (1).txt", "name (2).txt" and so on. */
export function freeFileName(name: string, isFree: (name: string) => boolean): string {
  if (isFree(name)) return name
  const [stem, extension] = splitExtension(name)
  for (let n = 1; ; n++) {
    const free = `${stem} (${n})${extension}`
    if (isFree(free)) return free
  }
}

/** Replaces the signs of paths, by which a name from outside could lead out of its folder, and all that Windows refuses. */
export const toFileName = (text: string) => text.replace(/[<>:"/\\|?*\p{Cc}]/gu, '_')

/** The extension keeps its dot. A dot in front begins a name, not an extension. */
export function splitExtension(name: string): [stem: string, extension: string] {
  const dot = name.lastIndexOf('.')
  return dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, '']
}

/** One free name for each given one. No two are the same, so that no file of a batch replaces another. */
export function normalizeFileNames(namesInUse: string[], names: string[]): string[] {
  const used = new Set(namesInUse)
  return names.map((name) => {
    const free = normalizeFileName(used, name)
    used.add(free)
    return free
  })
}
