/*
 * Checks with real layout when `FileBreadcrumb` cuts a way to its ends and where its dots lead.
 */
import { expect, test, vi } from 'vitest'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { FileBreadcrumb } from './FileBreadcrumb'

const way = ['我的文件', '三年级信息科技', '第一单元', '第三课'].map((label) => ({ label, key: `uid of ${label}` }))

test('a way that is too long, also since it was hidden, shows its ends; its dots lead to the folder above', async () => {
  const onItemClick = vi.fn()
  const { host, redraw } = draw(<FileBreadcrumb ellipsis items={way} onItemClick={onItemClick} />)
  expect(host.textContent).toBe('我的文件三年级信息科技第一单元第三课')

  // The width shrinks while the way is hidden. The frame in between lets the observer meet a width
  // of 0, which it must pass over, before the way is shown again.
  host.style.display = 'none'
  host.style.width = '200px'
  await new Promise(requestAnimationFrame)
  host.style.display = ''
  await vi.waitFor(() => expect(host.textContent).toBe('我的文件...第三课'))
  click('...')
  expect(onItemClick.mock.lastCall![0].key).toBe('uid of 第一单元')

  // Too narrow even for two, but a way of fewer than three folders has no middle to leave out.
  host.style.width = '60px'
  redraw(<FileBreadcrumb ellipsis items={way.slice(0, 2)} />)
  expect(host.textContent, 'two folders stay').toBe('我的文件三年级信息科技')
})
