import { createRef } from 'react'
import { expect, test, vi } from 'vitest'
import { bindStore, MemoryStorage } from '@pages/stores'
import { draw } from '@pages/ui-kit/testing/draw'
import { Freeze } from './Freeze'

test('what is frozen is hidden and keeps its elements for late callbacks, and its changes show when it is back', async () => {
  const lesson = bindStore(new MemoryStorage(), () => ({ page: 1 }))
  const drawn = vi.fn()
  const list = createRef<HTMLDivElement>()
  function Page() {
    drawn()
    return <div ref={list}>{lesson((state) => state.page)}</div>
  }
  const content = (isFrozen: boolean) => (
    <Freeze isFrozen={isFrozen}>
      <Page />
    </Freeze>
  )
  const { redraw } = draw(content(false))
  const element = list.current!
  redraw(content(true))
  expect(list.current).toBe(element)
  expect(element.checkVisibility()).toBe(false)
  const drawings = drawn.mock.calls.length

  lesson.set({ page: 2 })
  await new Promise((resolve) => setTimeout(resolve))
  redraw(content(true))
  expect(drawn).toHaveBeenCalledTimes(drawings)
  redraw(content(false))
  await vi.waitFor(() => expect(element.checkVisibility()).toBe(true))
  expect(element.textContent, 'nothing old is seen').toBe('2')
})
