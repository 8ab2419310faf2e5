import { expect, test } from 'vitest'
import { draw } from '../testing/draw'
import { FileNameLabel } from './FileNameLabel'
import { HighlightText } from './HighlightText'

for (const [name, shown] of [
  ['a%20b', 'a b'],
  ['100%.txt', '100%.txt'],
] as const) {
  test(`the file ${name} is shown as ${shown} and edited as it is`, () => {
    const { host, redraw } = draw(<FileNameLabel name={name} />)
    expect(host.textContent).toBe(shown)
    redraw(<FileNameLabel name={name} editable edit />)
    expect(host.querySelector('input')!.value).toBe(name)
  })
}

for (const [text, searchText, found] of [
  ['xaBy', 'AB', ['aB']],
  ['课件(1)', '(1)', ['(1)']],
  ['abc', '.', []],
  ['abc', '', []],
] as const) {
  test(`searching ${text} for "${searchText}" highlights ${found.join() || 'nothing'}`, () => {
    const { host } = draw(<HighlightText {...{ text, searchText }} />)
    expect([...host.querySelectorAll('span')].map((span) => span.textContent)).toEqual(found)
    expect(host.textContent).toBe(text)
  })
}
