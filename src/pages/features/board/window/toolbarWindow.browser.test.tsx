import { WindowKey } from '@shared/window-keys'
import { expect, test } from 'vitest'
import { draw } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import ToolbarWindow from './ToolbarWindow'

test('the window of the toolbar leaves full screen and takes no more of the board than its tools', async () => {
  const { commands, emit, close } = openTestWindow({
    cKey: WindowKey.blackBoardToolbar,
    windowOpenNativeOptions: { fullscreen: true, fullscreenable: true },
  })
  draw(<ToolbarWindow />)
  await expect.poll(() => commands).toContainEqual(['setFullscreen', false])
  emit('leave-full-screen')

  const [, width, height] = commands.findLast(([name]) => name === 'setSize') as [string, number, number]
  expect(width).toBeGreaterThan(400)
  expect(width).toBeLessThan(500)
  expect(height).toBeLessThan(80)
  close()
})
