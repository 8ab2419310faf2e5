import { expect, onTestFinished, test, vi } from 'vitest'
import { FileOpenClient, WsClient } from '@pages/channels'
import { globalMessageClient } from '@pages/features/global-message'
import { globalMessageQueue, globalMessageStore } from '@pages/features/global-message/globalMessageQueue'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { click, draw } from '@pages/ui-kit/testing/draw'
import RecordScreenPage from './RecordScreenPage'

test('a folder of recordings that does not open is told, although the question has gone', async () => {
  onTestFinished(() => {
    vi.restoreAllMocks()
    CrossTeachingStore.set({ screenRecordInfo: null })
  })
  vi.spyOn(WsClient, 'call').mockResolvedValue(undefined)
  vi.spyOn(FileOpenClient, 'openLocation').mockRejectedValue(new Error('no file manager'))
  const message = vi.spyOn(globalMessageClient, 'message').mockReturnValue(undefined)
  CrossTeachingStore.set({ screenRecordInfo: { path: '/录制/1.ts', startTime: 0, uid: '1', role: 'teacher' } })
  draw(<RecordScreenPage />)
  click('确 认')
  await vi.waitFor(() => expect(message).toHaveBeenCalledOnce())

  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  message.mock.calls[0][1]!.onMore!()
  await vi.waitFor(() => expect(message.mock.lastCall?.[0]).toContain('/录制/1.ts'))
})

test('the end of a recording is told at once, in place of the failure of an earlier one', async () => {
  globalMessageQueue.registe()
  onTestFinished(() => {
    vi.restoreAllMocks()
    globalMessageQueue.clear()
    globalMessageQueue.destroy()
    CrossTeachingStore.set({ screenRecordInfo: null })
  })
  const shown = () => globalMessageStore.get().messageTask?.msg
  globalMessageClient.message('录制失败,已自动停止录制。')
  await vi.waitFor(() => expect(shown()).toContain('录制失败'))

  vi.spyOn(WsClient, 'call').mockResolvedValue(undefined)
  CrossTeachingStore.set({ screenRecordInfo: { path: '/录制/2.ts', startTime: 0, uid: '2', role: 'teacher' } })
  draw(<RecordScreenPage />)
  click('确 认')
  await vi.waitFor(() => expect(shown()).toContain('录制已结束'))
})
