const words = 'The quick brown fox 跳过 a lazy dog and '

export const textOf = (chars: number, paragraphs: number) =>
  Array.from({ length: paragraphs }, () => words.repeat(99).slice(0, chars / paragraphs)).join('\n')

/** As many different signs as a Chinese text of that length has. */
export const chineseTextOf = (chars: number) =>
  String.fromCharCode(...Array.from({ length: chars }, (_, index) => 0x4e00 + (index % (chars / 4)) * 17))

/** The same text in an editable element of the browser itself, with the caret in the middle. */
export function editPlainText(text: string): HTMLElement {
  const element = document.createElement('div')
  element.contentEditable = 'true'
  element.style.cssText = 'width: 800px; font: 40px Arial; white-space: pre-wrap'
  for (const paragraph of text.split('\n'))
    element.append(Object.assign(document.createElement('p'), { textContent: paragraph }))
  document.body.append(element)
  element.focus()
  getSelection()!.setPosition(element.children[element.children.length >> 1].firstChild!, 10)
  return element
}
