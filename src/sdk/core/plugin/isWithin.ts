/** Whether an address lies below a base, once "..", ports and the like are resolved. */
export function isWithin(address: string, base: string): boolean {
  const [url, allowed] = [address, base].map((text) =>
    URL.canParse(text, document.baseURI) ? new URL(text, document.baseURI) : undefined,
  )
  if (!url || !allowed || url.origin !== allowed.origin) return false
  const folder = allowed.pathname.replace(/\/*$/, '/')
  return `${url.pathname}/`.startsWith(folder)
}
