import { expect, test, vi } from 'vitest'
import type { ManagedPage } from '@pages/window-system/ChildWindowManager'
import { createCrossWindowStore, draftMiddleware, MemoryStorage } from '.'

interface Lesson {
  title: string
  seats: { name: string; at?: Date }[]
  rename(title: string): void
}

function loadStore(page: ManagedPage) {
  const creator = draftMiddleware<Lesson>((store) => ({
    title: '分数',
    seats: [{ name: '甲' }, { name: '乙' }],
    rename: (title) => store.set({ title }),
  }))
  return createCrossWindowStore(
    { storageKey: 'lesson', storageCreator: () => new MemoryStorage() },
    creator,
    undefined,
    page,
  )
}

const afterTurn = () => new Promise((resolve) => setTimeout(resolve))

test('all windows read and write one state, and hear of changes after the turn', async () => {
  const hostPage: ManagedPage = {}
  const host = loadStore(hostPage)
  await host.mount()
  const login = loadStore({ opener: hostPage, __cKey__: 'login' })
  const heard = vi.fn()
  host.onChange(heard)

  login.set((draft) => {
    draft.seats[1].name = '丙'
  })
  login.get().rename('小数')
  expect(host.get()).toMatchObject({ title: '小数', seats: [{ name: '甲' }, { name: '丙' }] })
  expect(heard).not.toHaveBeenCalled()
  await afterTurn()
  expect(heard.mock.calls).toEqual([[{ keys: ['seats', 'title'] }]])
})

test('the state holds only what JSON can carry, and keeps the records that did not change', async () => {
  const host = loadStore({})
  const [first] = host.get().seats
  host.set({ seats: [{ name: '甲' }, { name: '乙', at: new Date(0) }] })
  expect(host.get().seats[1].at).toBe('1970-01-01T00:00:00.000Z')
  expect(host.get().seats[0]).toBe(first)
})

test('a closed window hears nothing any more; the others still do', async () => {
  const hostPage: ManagedPage = {}
  const host = loadStore(hostPage)
  await host.mount()
  const [login, main] = ['login', 'main'].map((key) => {
    const heard = vi.fn()
    loadStore({ opener: hostPage, __cKey__: key }).onChange(heard)
    return heard
  })
  hostPage.childWindowManager!['forgetPage']('login')
  host.set({ title: '小数' })
  await afterTurn()
  expect([login, main].map((heard) => heard.mock.calls.length)).toEqual([0, 1])
})

test('only the host page mounts a store, and no window uses it before', async () => {
  const hostPage: ManagedPage = {}
  loadStore({ ...hostPage }) // Another host page's store doesn't count.
  const { ChildWindowManager } = await import('@pages/window-system/ChildWindowManager')
  ChildWindowManager.getInstance(hostPage)
  const login: ManagedPage = { opener: hostPage, __cKey__: 'login' }
  expect(() => loadStore(login)).toThrow("Please use 'mount()' to mount globalStorage in mix-window")
  loadStore(hostPage)
  await expect(loadStore(login).mount()).rejects.toThrow("'mount' method can only be called in mix-window")
})
