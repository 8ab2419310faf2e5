/*
 * Draws the receiver page in a test window that records its commands, and feigns a picture by
 * giving the video element a size. It follows the window from its first appearance out of full
 * screen and checks that the size is set twice.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { draw } from '@pages/ui-kit/testing/draw'
import { windowMessageChannel } from '@pages/window-system'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import { ScreenSharingChannelEvent } from '../screenSharingMessages'
import ScreenSharingReceiverPage from './ScreenSharingReceiverPage'

vi.mock('./answerPhone', () => ({ answerPhone: () => () => {} }))

let window: ReturnType<typeof openTestWindow>
beforeEach(() => {
  window = openTestWindow({ cKey: WindowKey.vxScreenSharing, extraState: { iceServer: { iceServers: [], offer: '' } } })
})
afterEach(() => window.close())

test('a window that left the full screen fits the picture, also when it got its former size back', async () => {
  windowMessageChannel.handle(ScreenSharingChannelEvent.mayShow, () => true)
  const { host } = draw(<ScreenSharingReceiverPage />)
  const video = host.querySelector('video')!
  // videoWidth and videoHeight are read-only getters, hence own properties. 300 is below the limit
  // of 375, so the window takes the picture's size unchanged.
  Object.defineProperties(video, { videoWidth: { value: 300 }, videoHeight: { value: 600 } })
  video.dispatchEvent(new Event('resize'))
  await vi.waitFor(() => expect(window.commands).toContainEqual(['show']))

  // Drops the setSize from before the window was shown.
  window.commands.length = 0
  host.querySelector('[aria-label=退出全屏]')!.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  const fitted = ['setSize', 300, 600]
  const sizes = () => window.commands.filter(([name]) => name === 'setSize')
  // Once at once, and once more after settleMs.
  await vi.waitFor(() => expect(sizes()).toEqual([fitted, fitted]))
})
