import { afterEach, expect, test, vi } from 'vitest'
import { GlobalStore } from '@pages/stores/global'
import { find } from '@pages/ui-kit/testing/draw'
import { askInClass } from './askInClass'

afterEach(() => GlobalStore.get().clearInClassInfo())

test('a question about the class goes with it, and nobody has agreed', async () => {
  GlobalStore.set({ inClassInfo: { teachingUid: 't-1' } as never })
  const answer = askInClass({ title: '确认关机？', okText: '确 认', cancelText: '取 消' })
  await vi.waitFor(() => find('确 认'))
  GlobalStore.set({ thumbnailScreens: [] })
  await new Promise((resolve) => setTimeout(resolve))
  find('确 认')
  GlobalStore.get().clearInClassInfo()
  expect(await answer).toBe(false)
  expect(() => find('确 认')).toThrow()
})
