import { webAddress } from '@shared/judgeAddress'

/** Opens a page that can't reach back into this one. Answers whether the address was one of the web. */
export function openWebPage(address: string): boolean {
  const url = webAddress(address)
  if (url) window.open(url, '_blank', 'noopener')
  return url !== undefined
}
