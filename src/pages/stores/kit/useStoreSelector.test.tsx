import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { EqualityTest } from '../types'
import { bindStore, MemoryStorage } from '.'

const page = globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }
beforeEach(() => void (page.IS_REACT_ACT_ENVIRONMENT = true))
afterEach(() => void (page.IS_REACT_ACT_ENVIRONMENT = undefined))

const useLesson = () => bindStore(new MemoryStorage(), () => ({ students: ['甲', '乙'], page: 1 }))
const turn = () => act(() => new Promise<void>((resolve) => setTimeout(resolve)))

async function draw(lesson: ReturnType<typeof useLesson>, isEqual?: EqualityTest<string[]>) {
  const drawn = vi.fn()
  function Students() {
    drawn()
    return <>{lesson((state) => [...state.students], isEqual).join('')}</>
  }
  const element = document.createElement('div')
  const root = createRoot(element)
  await act(async () => root.render(<Students />))
  return { element, root, drawings: () => drawn.mock.calls.length }
}

test('a view is drawn again when its selected value changes, not when others do', async () => {
  const lesson = useLesson()
  const view = await draw(lesson)
  lesson.set({ page: 2 })
  await turn()
  expect(view.drawings()).toBe(1)
  lesson.set({ students: ['丙'] })
  await turn()
  expect([view.element.textContent, view.drawings()]).toEqual(['丙', 2])
  await act(async () => view.root.unmount())
})

test('without a comparison of members, a fresh list is drawn at every change', async () => {
  const lesson = useLesson()
  const view = await draw(lesson, null)
  const before = view.drawings()
  lesson.set({ page: 2 })
  await turn()
  expect(view.drawings()).toBe(before + 1)
  await act(async () => view.root.unmount())
})

test('a change between the first drawing and the subscription is shown', async () => {
  const lesson = useLesson()
  function Page() {
    const shown = lesson((state) => state.page)
    if (lesson.get().page === 1) lesson.set({ page: 2 })
    return <>{shown}</>
  }
  const element = document.createElement('div')
  const root = createRoot(element)
  await act(async () => root.render(<Page />))
  expect(element.textContent).toBe('2')
  await act(async () => root.unmount())
})
