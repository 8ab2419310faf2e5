import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw, press } from '../testing/draw'
import { TextInput } from '../text-input/TextInput'
import { LeaveButton } from './LeaveButton'
import { Modal } from './Modal'

test('a modal closed by its cross stays closed until its owner opens it anew', () => {
  const onClose = vi.fn()
  const modal = (open: boolean) => <Modal {...{ open, onClose }} title="添加设备" />
  const { redraw } = draw(modal(true))
  const isShown = () => document.body.textContent!.includes('添加设备')

  click('关闭')
  expect(onClose).toHaveBeenCalledOnce()
  redraw(modal(true))
  expect(isShown()).toBe(false)
  redraw(modal(false))
  redraw(modal(true))
  expect(isShown()).toBe(true)
})

test('an open modal has the focus until it closes, and no key closes it', () => {
  const opener = document.body.appendChild(document.createElement('button'))
  onTestFinished(() => opener.remove())
  opener.focus()
  draw(<Modal open title="添加设备" />)
  expect(document.activeElement!.textContent).toContain('添加设备')
  press('Escape')
  expect(document.activeElement!.textContent).toContain('添加设备')
  click('关闭')
  expect(document.activeElement).toBe(opener)
})

for (const isGoneBefore of [true, false]) {
  test(`the focus goes on to a dialog that follows ${isGoneBefore ? 'at once' : 'above the first'}, and then back`, () => {
    const opener = document.body.appendChild(document.createElement('button'))
    onTestFinished(() => opener.remove())
    opener.focus()
    const dialogs = (first: boolean, second: boolean) => (
      <>
        <Modal open={first} title="确认黑屏？" />
        <Modal open={second} title="黑屏设置" />
      </>
    )
    const { redraw } = draw(dialogs(true, false))
    if (!isGoneBefore) redraw(dialogs(true, true))
    redraw(dialogs(false, true))
    expect(document.activeElement!.textContent).toContain('黑屏设置')
    redraw(dialogs(false, false))
    expect(document.activeElement).toBe(opener)
  })
}

for (const [way, leave] of [
  ['the cross', () => click('关闭')],
  ['its own button', () => click('取 消')],
] as const) {
  test(`what was typed is lost by ${way} only once the teacher agrees`, async () => {
    const onClose = vi.fn()
    draw(
      <Modal open onClose={onClose} title="添加设备">
        <TextInput initialValue="设备" />
        <LeaveButton onLeave={onClose}>取 消</LeaveButton>
      </Modal>,
    )
    const field = document.querySelector('input')!
    field.focus()
    field.value = '设备一'
    leave()
    await vi.waitFor(() => expect(document.body.textContent).toContain('放弃修改？'))
    click('继续编辑')
    await vi.waitFor(() => expect(document.activeElement).toBe(field))
    expect(onClose).not.toHaveBeenCalled()

    leave()
    await vi.waitFor(() => click('放 弃'))
    expect(onClose).toHaveBeenCalledOnce()
  })
}

test('a modal whose field holds what it held before closes at once', () => {
  const onClose = vi.fn()
  draw(
    <Modal open onClose={onClose} title="添加设备">
      <TextInput initialValue="设备" />
    </Modal>,
  )
  document.querySelector('input')!.focus()
  click('关闭')
  expect(onClose).toHaveBeenCalledOnce()
})
