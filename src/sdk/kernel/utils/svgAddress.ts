import { isBlobUrl, isHttpUrl } from './addresses'

const SVG = 'image/svg+xml'
const found = new Map<string, Promise<string | undefined>>()

/**
 * Browsers know all pictures by their bytes but SVG, which they show only under its type. For a server that names none,
 * or that of another picture, this gives the picture another address, in this page. Nothing when the address leads to
 * something else.
 */
export function svgAddress(address: string): Promise<string | undefined> {
  const known = found.get(address)
  if (known) return known
  const finding = findSvg(address).catch(() => {
    // It may be there the next time.
    found.delete(address)
    return undefined
  })
  found.set(address, finding)
  return finding
}

async function findSvg(address: string): Promise<string | undefined> {
  if (!isHttpUrl(address) && !isBlobUrl(address)) return undefined
  const response = await fetch(address)
  if (!response.ok) throw new Error(`${address} could not be fetched: status ${response.status}.`)
  const bytes = await response.blob()
  if (bytes.type === SVG) return undefined
  // Programs put notes of their own before the picture.
  const start = await bytes.slice(0, 4096).text()
  if (!/^\s*<[?!s]/.test(start) || !/<svg[\s>]/.test(start)) return undefined
  return URL.createObjectURL(new Blob([bytes], { type: SVG }))
}
