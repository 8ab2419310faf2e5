import { expect, test, vi } from 'vitest'
import { draw, press } from '../testing/draw'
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

test('a new name keeps the ending, a refused one stays with its reason, and Escape takes it back', async () => {
  const onInputBlur = vi.fn((text: string) => (text === 'a:b.txt' ? '名称无效' : undefined))
  const onInputCancel = vi.fn()
  const { host } = draw(
    <FileNameLabel name="说明.txt" extIcon="txt" editable edit {...{ onInputBlur, onInputCancel }} />,
  )
  const field = host.querySelector('input')!
  field.focus()
  expect(field.value.slice(field.selectionStart!, field.selectionEnd!)).toBe('说明')

  field.value = 'a:b.txt'
  press('Enter')
  await vi.waitFor(() => expect(document.body.textContent).toContain('名称无效'))
  press('Escape')
  expect(onInputCancel).toHaveBeenCalledOnce()
  expect(onInputBlur).toHaveBeenCalledOnce()
})

test('a name rests while it is being saved', async () => {
  let refuse = (_reason: string) => {}
  const save = () => new Promise<string>((resolve) => (refuse = resolve))
  const { host } = draw(<FileNameLabel name="说明.txt" editable edit onInputBlur={save} />)
  const field = host.querySelector('input')!
  field.focus()
  press('Enter')
  expect(field.readOnly).toBe(true)
  refuse('重命名失败')
  await vi.waitFor(() => expect(document.body.textContent).toContain('重命名失败'))
  expect(field.readOnly).toBe(false)
})
