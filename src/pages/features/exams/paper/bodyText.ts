/** Tags as HTML writes them; the signs of "a < b > c" are none. */
const tag = /<\/?[a-z][a-z0-9]*(?:\s[^<>]*)?\/?>/gi

export const getBodyText = (body: string) => body.replace(tag, '')

/** Gives the body another text and keeps its tags, so that pictures and paragraphs stay. */
export function replaceBodyText(body: string, text: string) {
  if (getBodyText(body) === text) return body
  const pieces = body.split(tag)
  const tags = body.match(tag) ?? []
  const place = Math.max(0, pieces.findIndex(Boolean))
  return pieces.map((_, index) => (index === place ? text : '') + (tags[index] ?? '')).join('')
}
