import { expect, onTestFinished, test } from 'vitest'
import type { ManagedPage } from '@pages/window-system/ChildWindowManager'
import { createCrossWindowStore, draftMiddleware, MemoryStorage } from '.'
import type { CrossWindowStore } from './types'

interface Lesson {
  seats: { name: string }[]
  /** Devices by room; a record made by one window and changed by another. */
  rooms: Record<string, string[]>
}

/** A page with globals of its own, as every window has. */
async function openPage(hostPage: ManagedPage) {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  onTestFinished(() => frame.remove())
  const page = frame.contentWindow as Window & ManagedPage & { kit?: typeof import('.') }
  Object.assign(page, { opener: hostPage, __cKey__: 'main' })
  const script = page.document.createElement('script')
  script.type = 'module'
  script.textContent = `import * as kit from '${new URL('./index.ts', import.meta.url).pathname}'; window.kit = kit`
  page.document.body.append(script)
  await expect.poll(() => page.kit).toBeDefined()
  return { page, kit: page.kit! }
}

const load = (kit: typeof import('.'), page: ManagedPage): CrossWindowStore<Lesson> =>
  kit.createCrossWindowStore<Lesson>(
    { storageKey: 'lesson', storageCreator: () => new MemoryStorage() },
    kit.draftMiddleware(() => ({ seats: [{ name: '甲' }], rooms: {} }), { autoFreeze: false }),
    undefined,
    page,
  )

test('windows edit one state, which holds nothing that belongs to a window that may close', async () => {
  const hostPage: ManagedPage = {}
  const host = load({ createCrossWindowStore, draftMiddleware } as typeof import('.'), hostPage)
  const { page, kit } = await openPage(hostPage)
  const main = load(kit, page)

  main.set((draft) => {
    draft.seats.push({ name: '乙' })
    draft.rooms['room-1'] = ['dev-01']
  })
  host.set((draft) => void draft.rooms['room-1'].push('dev-02'))
  expect(main.get()).toMatchObject({
    seats: [{ name: '甲' }, { name: '乙' }],
    rooms: { 'room-1': ['dev-01', 'dev-02'] },
  })
  expect(host.get().seats).toBeInstanceOf(Array)
  expect(host.get().seats[1]).toBeInstanceOf(Object)
})
