import { expect, onTestFinished, test, vi } from 'vitest'
import { globalMessageQueue, globalMessageStore } from '@pages/features/global-message/globalMessageQueue'
import { draw } from '@pages/ui-kit/testing/draw'
import { useInteractionActions } from './useInteractionActions'

test('that nobody has answered is not said of the next question, too', async () => {
  vi.useFakeTimers()
  globalMessageQueue.registe()
  onTestFinished(() => {
    globalMessageQueue.clear()
    globalMessageQueue.destroy()
    vi.useRealTimers()
  })
  let stop = async () => {}
  function Card() {
    stop = useInteractionActions().stopInteraction
    return null
  }
  draw(<Card />)
  void stop()
  await vi.advanceTimersByTimeAsync(100)
  expect(globalMessageStore.get().messageTask?.msg).toBe('本次作答无人提交')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(globalMessageStore.get().messageTask).toBeUndefined()
})
