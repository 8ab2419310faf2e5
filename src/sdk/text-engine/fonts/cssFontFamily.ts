const quoted = new Map<string, string>()

const isCssName = /^(?:-?[a-z_\u0080-\uFFFF][\w\u0080-\uFFFF-]*)(?: +-?[a-z_\u0080-\uFFFF][\w\u0080-\uFFFF-]*)*$/i

/**
 * A list of family names, joined by ",", as CSS and the canvas read it. A name such as "Bauhaus 93" makes the whole
 * declaration invalid unless it is quoted; the others stay as they are.
 */
export function cssFontFamily(families: string): string {
  let list = quoted.get(families)
  if (list === undefined) {
    list = families.split(',').map(quoteFamily).join()
    quoted.set(families, list)
  }
  return list
}

function quoteFamily(family: string): string {
  const name = family.trim()
  const isQuoted = /^(?:"[^"\\]*"|'[^'\\]*')$/.test(name)
  return !name || isQuoted || isCssName.test(name) ? family : `"${name.replace(/["\\]/g, '\\$&')}"`
}
