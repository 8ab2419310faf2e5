import { Tooltip as AntdTooltip } from 'antd'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { Gallery } from './gallery/Gallery'
import { Dropdown } from './dropdown/Dropdown'
import { Modal } from './modal/Modal'
import { draw, find } from './testing/draw'
import { ThemeProvider } from './theme/ThemeProvider'
import { Tooltip } from './tooltip/Tooltip'

test('every control of the gallery draws without a complaint', () => {
  const complain = vi.spyOn(console, 'error')
  draw(
    <ThemeProvider>
      <Gallery />
    </ThemeProvider>,
  )
  expect(document.querySelectorAll('h2').length).toBeGreaterThan(5)
  expect(complain.mock.calls).toEqual([])
  complain.mockRestore()
})

test('a tooltip stands over the middle of its control', async () => {
  draw(
    <div style={{ padding: 100 }}>
      <Tooltip title="最小化窗口">
        <button>提示</button>
      </Tooltip>
    </div>,
  )
  const control = find('提示')
  control.dispatchEvent(new MouseEvent('mouseover', { bubbles: true }))
  const tooltip = await vi.waitUntil(() => document.querySelector('[role=tooltip]'))
  const [above, below] = [tooltip.getBoundingClientRect(), control.getBoundingClientRect()]
  expect(above.bottom).toBeCloseTo(below.top - 12, 0)
  expect(above.left + above.width / 2).toBeCloseTo(below.left + below.width / 2, 0)
})

test.each([
  ['the kit', Tooltip],
  ['antd', AntdTooltip],
])('what lies under a tooltip of %s can be pressed', async (_, Hint) => {
  draw(
    <ThemeProvider>
      <Hint title="勾选后同步" placement="bottom">
        <button>同步</button>
      </Hint>
      <button style={{ position: 'fixed', inset: 0, top: 30 }}>下一项</button>
    </ThemeProvider>,
  )
  find('同步').dispatchEvent(new MouseEvent('mouseover', { bubbles: true }))
  const tooltip = await vi.waitUntil(() => document.querySelector('[role=tooltip]'))
  const isOver = () => {
    const { x, y, width, height } = tooltip.getBoundingClientRect()
    return height > 0 && document.elementFromPoint(x + width / 2, y + height / 2) === find('下一项')
  }
  await vi.waitFor(() => expect(isOver()).toBe(true))
})

test('Tab reaches all of a dialog, and nothing of the page behind it', async () => {
  draw(
    <>
      <button>下课</button>
      <Modal open title="添加设备">
        <button>确定</button>
      </Modal>
    </>,
  )
  const reached = new Set<string>()
  for (const keys of ['{Tab}', '{Tab}', '{Tab}', '{Tab}', '{Shift>}{Tab}{/Shift}', '{Shift>}{Tab}{/Shift}']) {
    await userEvent.keyboard(keys)
    const { tagName, title, textContent } = document.activeElement as HTMLElement
    if (tagName === 'BUTTON') reached.add(title || textContent!)
  }
  expect([...reached]).toEqual(['关闭', '确定'])
  expect(document.activeElement!.closest('[role=dialog]')).not.toBeNull()
})

function RestartMenu() {
  const [isAsking, setAsking] = useState(false)
  const items = [{ key: 'restart', label: '重启', onClick: () => setAsking(true) }]
  return (
    <>
      <Dropdown trigger={['click']} menu={{ items }}>
        <button>远程命令</button>
      </Dropdown>
      <Modal open={isAsking} title="确认重启？" />
    </>
  )
}

test('a dialog that was opened from a menu gives the focus back to the control of the menu', async () => {
  draw(<RestartMenu />)
  find('远程命令').focus()
  await userEvent.keyboard('{Enter}')
  await vi.waitUntil(() => document.querySelector('[role=menuitem]'))
  await userEvent.keyboard('{Tab}{Enter}')
  await vi.waitFor(() => expect(document.activeElement!.textContent).toContain('确认重启？'))
  await userEvent.keyboard('{Tab}{Enter}')
  expect(document.activeElement).toBe(find('远程命令'))
})
