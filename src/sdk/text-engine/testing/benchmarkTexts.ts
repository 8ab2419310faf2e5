import { medianMs } from '../../../../tools/benchmark'

const words = 'The quick brown fox 跳过 a lazy dog and '

export const textOf = (chars: number, paragraphs: number) =>
  Array.from({ length: paragraphs }, () => words.repeat(99).slice(0, chars / paragraphs)).join('\n')

/** What a key costs with the same text in an editable element of the browser itself. */
export async function typeInPlainElement(text: string, afterKey?: () => unknown) {
  const element = document.createElement('div')
  element.contentEditable = 'true'
  element.style.cssText = 'width: 800px; font: 40px Arial; white-space: pre-wrap'
  for (const paragraph of text.split('\n'))
    element.append(Object.assign(document.createElement('p'), { textContent: paragraph }))
  document.body.append(element)
  getSelection()!.setPosition(element.children[element.children.length >> 1].firstChild!, 10)
  const ms = await medianMs(50, () => {
    document.execCommand('insertText', false, 'x')
    afterKey?.()
  })
  element.remove()
  return ms
}

/** One box for each char is what the page needs in any case. */
export function makeBoxes(count: number) {
  const box = document.createElement('div')
  box.style.cssText = 'display: inline-block; width: 10px; height: 46px'
  box.textContent = 'a'
  const fragment = document.createDocumentFragment()
  for (let index = 0; index < count; index++) fragment.append(box.cloneNode(true))
}
