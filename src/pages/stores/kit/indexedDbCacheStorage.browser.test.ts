import { expect, test } from 'vitest'
import { bindStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '.'

test('a store kept in the database comes back with the next start', async () => {
  const name = `lesson-${crypto.randomUUID()}`
  const start = async () => {
    const backend = new PersistStorage({ name, version: 1, cacheStorage: () => new IndexedDbCacheStorage() })
    const store = bindStore(
      backend,
      draftMiddleware<{ seats: string[] }>(() => ({ seats: [] })),
    )
    await backend.waitInitialed()
    return store
  }
  const first = await start()
  first.set((draft) => void draft.seats.push('甲'))
  const cache = new IndexedDbCacheStorage()
  await expect.poll(() => cache.getItem(name)).toBe('{"version":1,"state":{"seats":["甲"]}}')
  expect((await start()).get().seats).toEqual(['甲'])

  await cache.removeItem(name)
  expect(await cache.getItem(name)).toBeUndefined()
})
