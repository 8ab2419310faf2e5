/** How links are kept in the courseware. The slide's id is the stored one, so that the link outlives the page. */
export const SLIDE_JUMP_PREFIX = 'qzaction://SlideJump?slideId='
export const WEB_LINK_PREFIX = 'qzaction://Http?url='

export interface StoredHyperlink {
  scheme: string
  action: string
  key: string
  value: string
}

const parts = /^(.+):\/\/(.+)\?(.+)=(.+)$/

export function innerResolveUrl(url: string): StoredHyperlink | undefined {
  const [, scheme, action, key, value] = parts.exec(url) ?? []
  return scheme ? { scheme, action, key, value } : undefined
}

/** Coursewares of other origins hold plain web addresses. */
export const isWebScheme = (scheme: string) => scheme.startsWith('http')
export const isActionScheme = (scheme: string) => scheme === 'qzaction'

const encodedForm = /^[\w\-.!~*'()%]+$/

/** An address as the user knows it. One that isn't wholly encoded is plain already, and its "%2F" belongs to it. */
export function decodeAddress(address: string): string {
  if (!encodedForm.test(address)) return address
  try {
    return decodeURIComponent(address)
  } catch {
    return address
  }
}

/** A typed address may lack its scheme. */
export function normalizeUrl(address: string): string {
  // "example.com:8080" has a port, not a scheme.
  return /^[a-z][a-z\d+.-]*:(?!\d)/i.test(address) ? address : `https://${address}`
}
