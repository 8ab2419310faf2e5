/** With its dot; empty when there is none. */
export function getExtensionByPath(path: string): string {
  const dot = path.lastIndexOf('.')
  return dot < 0 ? '' : path.slice(dot)
}

export const isBlobUrl = (address: string | null | undefined) => Boolean(address?.startsWith('blob:'))

export const isHttpUrl = (address: string | null | undefined) => /^https?:\/\//.test(address ?? '')
