/*
 * Tests the text input in a real page: clearing, masking, the Enter key, composition and automatic
 * focus. Each test draws the input, acts on it through clicks, keys or events made by hand, and
 * then looks at the element and at what the callbacks were told.
 */
import { createRef } from 'react'
import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw, press } from '../testing/draw'
import { TextInput, type TextInputHandle } from './TextInput'

test('the clear icon empties the input and reports it once, the handle does so silently', () => {
  const handle = createRef<TextInputHandle>()
  // Returns the text at the time of the call. The target is the live element, whose value would
  // have moved on by the time of the check.
  const onChange = vi.fn((event: { target: HTMLInputElement }) => event.target.value)
  const { host } = draw(
    <TextInput ref={handle} {...{ onChange }} initialValue="第一组" allowClear showCount maxLength={20} />,
  )
  // An input's value isn't part of `textContent`, so only the counter is left here.
  expect(host.textContent).toBe('3/20')
  click('清空')
  expect(host.textContent).toBe('0/20')
  expect(onChange.mock.results).toEqual([{ type: 'return', value: '' }])

  // This call comes from outside any React event; `flushSync` has the change drawn before the next
  // line looks.
  flushSync(() => handle.current!.setValue('第二组'))
  expect(handle.current!.input!.value).toBe('第二组')
  expect(onChange).toHaveBeenCalledOnce()
})

test('a password is masked until its eye is pressed', () => {
  const { host } = draw(<TextInput type="password" value="secret" />)
  const input = host.querySelector('input')!
  expect(input.type).toBe('password')
  // Without `allowClear` the eye is the only button.
  click(host.querySelector('button')!)
  expect(input.type).toBe('text')
})

test('Enter ends the typing, but not when it only ends a composition', () => {
  const onEnter = vi.fn()
  draw(<TextInput onEnter={onEnter} />)
  document.querySelector('input')!.focus()
  // An Enter that confirms a composed word arrives as a keydown, too, marked by `isComposing`.
  press('Enter', { isComposing: true })
  expect(onEnter).not.toHaveBeenCalled()
  press('Enter')
  expect(onEnter).toHaveBeenCalledOnce()
})

test('what is composed shows at once, and is told when it is finished', () => {
  const onChange = vi.fn(({ target }: { target: HTMLInputElement }) => target.value)
  const { host } = draw(<TextInput value="第" onChange={onChange} />)
  const input = host.querySelector('input')!
  const write = (text: string, event: Event) => {
    // React puts a setter of its own on the element to remember the last value. A plain assignment
    // would go through it, and the event after it would look like no change; the prototype's
    // setter goes round it.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
    flushSync(() => input.dispatchEvent(event))
  }
  write("第y'z", new InputEvent('input', { bubbles: true, isComposing: true }))
  expect(input.value).toBe("第y'z")
  expect(onChange).not.toHaveBeenCalled()
  // The end of the composition reports by itself, without a further input event.
  write('第一组', new CompositionEvent('compositionend', { bubbles: true }))
  expect(onChange.mock.results).toEqual([{ type: 'return', value: '第一组' }])
})

test('the focus goes to the first field of a new form, unless somebody is in another one by then', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const form = (
    <form>
      <TextInput autoFocus />
      <TextInput />
    </form>
  )
  // Which field is entered before the timer ends, and which should have the focus afterwards.
  for (const [pressed, focused] of [
    [undefined, 0],
    [1, 1],
  ] as const) {
    // The forms of both rounds stay in the page until the test ends, so the fields are looked up
    // within their own host.
    const inputs = [...draw(form).host.querySelectorAll('input')]
    // In the second round the focus has moved to another input since the form was drawn, so the
    // timer leaves it there.
    if (pressed) inputs[pressed].focus()
    vi.runAllTimers()
    expect(inputs.indexOf(document.activeElement as HTMLInputElement)).toBe(focused)
  }
})
