/** Where a list of notices goes on after some came or went: news come first. */
export function nextNoticePosition(position: number, ids: string[], nextIds: string[]): number {
  if (nextIds.length === ids.length) return position
  const shown = ids[position]
  if (shown === undefined || nextIds.includes(shown)) return 0
  if (position > 0) return position - 1
  return position + 1 < nextIds.length ? position + 1 : 0
}
