import { createRef } from 'react'
import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw, press } from '../testing/draw'
import { TextInput } from '../text-input/TextInput'
import { Confirm } from './Confirm'
import type { ConfirmHandle } from './ConfirmDialog'

const dialog = () => document.querySelector('[role=dialog]')

for (const [answer, result, staysOpen] of [
  ['nothing', undefined, false],
  ['false', false, true],
  ['a promise of false', Promise.resolve(false), true],
  ['a promise of true', Promise.resolve(true), false],
] as const) {
  test(`the dialog ${staysOpen ? 'stays open' : 'closes'} when its OK handler answers ${answer}`, async () => {
    const onClose = vi.fn()
    draw(<Confirm open title="下课？" onOk={() => result} onClose={onClose} />)
    click('好 的')
    await new Promise((resolve) => setTimeout(resolve))
    await vi.waitFor(() => expect(Boolean(dialog())).toBe(staysOpen))
    expect(onClose).toHaveBeenCalledTimes(staysOpen ? 0 : 1)
  })
}

test('cancelling closes the dialog first and tells its owner then', () => {
  const calls: string[] = []
  draw(<Confirm open title="下课？" onClose={() => calls.push('close')} onCancel={() => calls.push('cancel')} />)
  click('关 闭')
  expect(calls).toEqual(['close', 'cancel'])
})

test('only the handle changes the texts of an open dialog', () => {
  const handle = createRef<ConfirmHandle>()
  const { redraw } = draw(<Confirm open ref={handle} title="第一" />)
  redraw(<Confirm open ref={handle} title="第二" />)
  expect(dialog()?.textContent).toContain('第一')
  flushSync(() => handle.current!.update({ title: '第三' }))
  expect(dialog()?.textContent).toContain('第三')
})

test('a question asked without a component has the type of its call, takes updates at once and goes with destroy', async () => {
  const question = Confirm.warn({ type: 'info', title: '第一' })
  onTestFinished(question.destroy)
  question.update({ title: '第二' })
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('第二'))
  expect(dialog()!.querySelector('svg')!.getAttribute('class')).toContain('warning')
  question.destroy()
  expect(dialog()).toBeNull()
})

test('no key answers a question, be it one that comes while the teacher types or one that asks for a text', () => {
  const answered = vi.fn()
  const { redraw } = draw(<TextInput />)
  document.querySelector('input')!.focus()
  const question = <Confirm open title="创建分组" content={<TextInput />} onOk={answered} onClose={answered} />
  redraw(
    <>
      <TextInput />
      {question}
    </>,
  )
  expect(document.activeElement).toBe(dialog())
  for (const key of ['Escape', 'Enter', ' ']) press(key)
  dialog()!.querySelector('input')!.focus()
  for (const key of ['Escape', 'Enter']) press(key)
  expect(answered).not.toHaveBeenCalled()
})
