/** Its contents load no pictures and run no scripts. */
function parseBody(body: string) {
  const template = document.createElement('template')
  template.innerHTML = body
  return template
}

export const getBodyText = (body: string) => parseBody(body).content.textContent ?? ''

/** Bodies are HTML. Only what would read as something else there is written in its way: "a < b" stays, "<br>" doesn't. */
export const toBody = (text: string) =>
  getBodyText(text) === text ? text : text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')

export const holdsPicture = (body: string) => parseBody(body).content.querySelector('img, svg, video, audio') !== null

/** Gives the body another text. What surrounds the changed words, such as pictures and bold parts, stays in its place. */
export function replaceBodyText(body: string, text: string) {
  const template = parseBody(body)
  const { content } = template
  const oldText = content.textContent ?? ''
  if (oldText === text) return body
  if (!content.firstElementChild) return toBody(text)

  const { start, end, inserted } = findChange(oldText, text)
  const place = content.ownerDocument.createTreeWalker(content, NodeFilter.SHOW_TEXT)
  let isInserted = false
  for (let offset = 0; place.nextNode();) {
    const node = place.currentNode as Text
    const from = Math.max(start - offset, 0)
    const to = Math.min(end - offset, node.length)
    offset += node.length
    // New words go to those they replace, else to those before them.
    const isPlace: boolean = !isInserted && (start < end ? from < node.length : from <= node.length)
    if (isPlace || from < to) node.replaceData(from, Math.max(to - from, 0), isPlace ? inserted : '')
    isInserted ||= isPlace
  }
  if (!isInserted) content.prepend(inserted)
  return template.innerHTML
}

/** The part of the old text from `start` to `end` became `inserted`. */
function findChange(oldText: string, newText: string) {
  const shortest = Math.min(oldText.length, newText.length)
  let start = 0
  while (start < shortest && oldText[start] === newText[start]) start++
  let same = 0
  while (same < shortest - start && oldText.at(-1 - same) === newText.at(-1 - same)) same++
  return { start, end: oldText.length - same, inserted: newText.slice(start, newText.length - same) }
}
