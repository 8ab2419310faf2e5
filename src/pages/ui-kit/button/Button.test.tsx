import { expect, test, vi } from 'vitest'
import { click, draw, find } from '../testing/draw'
import { Button } from './Button'

test('a disabled button takes no clicks but keeps its focus and its context menu', () => {
  const [onClick, onContextMenu] = [vi.fn(), vi.fn()]
  draw(
    <Button disabled {...{ onClick, onContextMenu }}>
      删除
    </Button>,
  )
  const button = find('删除')
  click(button)
  button.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true }))
  button.focus()
  expect(onClick).not.toHaveBeenCalled()
  expect(onContextMenu).toHaveBeenCalledOnce()
  expect(document.activeElement).toBe(button)
})

test('a hasty double click is one click, where a button says so', () => {
  const onClick = vi.fn()
  draw(
    <Button takesOneClick onClick={onClick}>
      广播
    </Button>,
  )
  for (const detail of [1, 2, 1]) find('广播').dispatchEvent(new MouseEvent('click', { bubbles: true, detail }))
  expect(onClick).toHaveBeenCalledTimes(2)
})
