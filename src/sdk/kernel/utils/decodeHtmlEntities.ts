/** Turns "&lt;" and its like into their characters, and leaves tags as they are. */
export function decodeHtmlEntities(text = ''): string {
  // A text area takes its content as text, so nothing in it is loaded or run.
  const area = document.createElement('textarea')
  area.innerHTML = text.replaceAll('<', '&lt;')
  return area.value
}
