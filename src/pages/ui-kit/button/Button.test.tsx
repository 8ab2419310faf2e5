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
