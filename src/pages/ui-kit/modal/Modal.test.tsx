import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw } from '../testing/draw'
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

test('keys go to an open modal, which Escape closes, and then back to where they went before', () => {
  const onClose = vi.fn()
  const opener = document.body.appendChild(document.createElement('button'))
  onTestFinished(() => opener.remove())
  opener.focus()
  draw(<Modal open onClose={onClose} title="添加设备" />)
  expect(document.activeElement!.textContent).toContain('添加设备')
  const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })
  flushSync(() => document.activeElement!.dispatchEvent(escape))
  expect(onClose).toHaveBeenCalledOnce()
  expect(document.activeElement).toBe(opener)
})
