import { expect, onTestFinished, test, vi } from 'vitest'
import { LoggerClient } from '@pages/channels'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { FaultBorder, ToolBorders } from '.'

test('a page and a tool that fail leave the others as they are', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => log.mockRestore())
  const Faulty = () => {
    if (isFaulty) throw new Error('no list')
    return <p>文件</p>
  }
  let isFaulty = true
  const { host } = draw(
    <>
      <FaultBorder>
        <Faulty />
      </FaultBorder>
      <ToolBorders>
        <Faulty />
        <p>授课</p>
      </ToolBorders>
    </>,
  )
  expect(host.textContent).toContain('授课')
  expect(host.textContent).not.toContain('文件')
  isFaulty = false
  click('重新加载')
  click('重新加载')
  expect(host.textContent).toBe('文件文件授课')
})

test('the log tells which part failed, whatever it threw', () => {
  const log = vi.spyOn(LoggerClient, 'error').mockImplementation(() => {})
  const print = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => [log, print].forEach((each) => each.mockRestore()))
  const Faulty = () => {
    throw undefined
  }
  draw(
    <FaultBorder>
      <Faulty />
    </FaultBorder>,
  )
  expect(log).toHaveBeenCalledWith('page', undefined, expect.stringContaining('at Faulty'))
})
