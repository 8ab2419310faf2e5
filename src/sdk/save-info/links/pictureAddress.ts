import type { SaveRecord } from '../../kernel/base/SaveRecord'

/** Where a linked picture is found: the original, or for thumbnails, `isPure`, a small one if there is any. */
export function pictureAddress(link: SaveRecord, isPure: boolean): string {
  if (isPure) return link.miniUrl ?? link.url
  if (link._type === 'AppUri') return link.httpUrl || link.url
  if (link._type === 'HttpUri') return link.originUrl || link.url
  return link.url
}
