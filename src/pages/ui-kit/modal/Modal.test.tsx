import { expect, test, vi } from 'vitest'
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
