/*
 * Checks that cancelling the download dialog also closes the folder dialog opened from it, with
 * the channel calls replaced by spies.
 */
import { expect, test, vi } from 'vitest'
import { FileOpenClient } from '@pages/channels'
import { click } from '@pages/ui-kit/testing/draw'
import { chooseDownloadDir } from './chooseDownloadDir'

test('the choice of a folder closes with the dialog that asked for it', async () => {
  vi.spyOn(FileOpenClient, 'getPath').mockResolvedValue('/home/desktop')
  // Stays pending, as a folder dialog does while it is open.
  const choose = vi.spyOn(FileOpenClient, 'selectOneDir').mockReturnValue(new Promise(() => {}))
  const close = vi.spyOn(FileOpenClient, 'closeOpenDialog').mockImplementation(() => {})
  void chooseDownloadDir([{ name: '课件' }])
  await vi.waitFor(() => click('浏览'))
  expect(close).not.toHaveBeenCalled()
  click('取 消')
  // The second argument is the dialog id, so the same dialog is closed that was opened.
  await vi.waitFor(() => expect(close).toHaveBeenCalledWith(choose.mock.lastCall![1]))
})
