/*
 * Draws the toolbar window in a test window that records its commands, then checks the last size
 * it asked for and that it hasn't asked for focus.
 */
import { WindowKey } from '@shared/window-keys'
import { expect, test } from 'vitest'
import { draw } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import ToolbarWindow from './ToolbarWindow'

test('the window of the toolbar takes neither more of the board than its tools nor its focus', async () => {
  const { commands, close } = openTestWindow({ cKey: WindowKey.blackBoardToolbar })
  draw(<ToolbarWindow />)
  // A later setSize replaces an earlier one, so only the newest is measured.
  const findSize = () => commands.findLast(([name]) => name === 'setSize') as [string, number, number]
  await expect.poll(findSize).toBeDefined()

  const [, width, height] = findSize()
  expect(width).toBeGreaterThan(400)
  expect(width).toBeLessThan(500)
  expect(height).toBeLessThan(80)
  expect(commands.map(([name]) => name)).not.toContain('focus')
  close()
})
