import { expect, test, vi } from 'vitest'
import type { Rect } from '../types.ts'
import { keepOnScreen } from './keepOnScreen.ts'
import { Screens } from './Screens.ts'

const fakeWindow = (bounds: Rect, isMaximized = false) => ({
  isVisible: () => true,
  isMaximized: () => isMaximized,
  isFullScreen: () => false,
  bounds: async () => bounds,
  setBounds: async (to: Partial<Rect>) => void (bounds = { ...bounds, ...to }),
})

test('windows follow a screen that gets smaller, and go back when it is large again', async () => {
  vi.useFakeTimers()
  const corner = fakeWindow({ x: 1544, y: 796, width: 40, height: 40 })
  const large = fakeWindow({ x: 175, y: 88, width: 1250, height: 722 })
  const dragged = fakeWindow({ x: 1300, y: 100, width: 200, height: 100 })
  const maximized = fakeWindow({ x: 0, y: 0, width: 1600, height: 900 }, true)
  const bordered = fakeWindow({ x: -1, y: -1, width: 802, height: 602 })
  const all = [corner, large, dragged, maximized, bordered]
  const screens = new Screens(async () => ({ x: 0, y: 0 }))
  keepOnScreen(() => all, screens)
  const resize = async (width: number, height: number) => {
    const bounds = { x: 0, y: 0, width, height }
    screens.update([{ id: 1, isPrimary: true, bounds, workArea: bounds, scaleFactor: 1 }])
    await vi.advanceTimersByTimeAsync(1000)
    return Promise.all(all.map((window) => window.bounds()))
  }

  expect(await resize(1024, 768)).toEqual([
    { x: 984, y: 728, width: 40, height: 40 },
    { x: 0, y: 46, width: 1024, height: 722 },
    { x: 824, y: 100, width: 200, height: 100 },
    { x: 0, y: 0, width: 1600, height: 900 },
    { x: -1, y: -1, width: 802, height: 602 },
  ])
  await dragged.setBounds({ x: 10 })
  expect((await resize(1600, 900)).slice(0, 3)).toEqual([
    { x: 1544, y: 796, width: 40, height: 40 },
    { x: 175, y: 88, width: 1250, height: 722 },
    { x: 10, y: 100, width: 200, height: 100 },
  ])
  vi.useRealTimers()
})
