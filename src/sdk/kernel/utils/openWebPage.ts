/** The full address when it leads to a web page. Courseware may carry links of any kind, such as "javascript:". */
export function webAddress(address: string): string | undefined {
  const url = URL.canParse(address, document.baseURI) ? new URL(address, document.baseURI) : undefined
  return url?.protocol === 'http:' || url?.protocol === 'https:' ? url.href : undefined
}

/** Opens a page that can't reach back into this one. Answers whether the address was one of the web. */
export function openWebPage(address: string): boolean {
  const url = webAddress(address)
  if (url) window.open(url, '_blank', 'noopener')
  return url !== undefined
}
