import { expect, onTestFinished, test, vi } from 'vitest'
import type { PersistCache, StoreRecord } from '../types'
import { PersistStorage, type PersistStorageOptions } from './persistStorage'

class MemoryCache implements PersistCache {
  failure?: Error
  readonly writes: string[] = []
  constructor(readonly texts: Record<string, string> = {}) {}
  async waitCanUse() {
    if (this.failure) throw this.failure
  }
  getItem = async (key: string) => this.texts[key]
  async setItem(key: string, text: string) {
    this.writes.push(text)
    this.texts[key] = text
  }
  async removeItem() {}
  async clear() {}
}

const savedAs = (version: number | undefined, state: object) => ({ lesson: JSON.stringify({ version, state }) })

async function start(cache: MemoryCache, options: Partial<PersistStorageOptions> = {}) {
  const storage = new PersistStorage({ name: 'lesson', cacheStorage: () => cache, ...options }, { error: vi.fn() })
  storage.initialData({ title: '新课', page: 1 })
  await storage.waitInitialed()
  return storage
}

const afterTurn = () => new Promise((resolve) => setTimeout(resolve, 5))

for (const [name, texts, migratedFrom, saved] of [
  ['nothing was saved', {}, 0, { version: 1, state: { title: '新课', page: 1 } }],
  ['a record without a version', { lesson: '{"title":"旧课"}' }, 0, { version: 1, state: { title: '旧课', page: 1 } }],
  ['an older version', savedAs(0, { title: '旧课' }), 0, { version: 1, state: { title: '旧课', page: 1 } }],
  ['a newer version', savedAs(7, { title: '旧课' }), 7, { version: 1, state: { title: '旧课', page: 1 } }],
  ['the same version', savedAs(1, { title: '旧课' }), undefined, { version: 1, state: { title: '旧课' } }],
] as const) {
  test(`a start brings the saved state to its version: ${name}`, async () => {
    const cache = new MemoryCache({ ...texts })
    const migrate = vi.fn()
    await start(cache, { version: 1, migrate })
    expect(migrate.mock.calls.map(([, version]) => version)).toEqual(migratedFrom === undefined ? [] : [migratedFrom])
    expect(JSON.parse(cache.texts.lesson)).toEqual(saved)
  })
}

test('a failed migration leaves the state as it was, under the version it has', async () => {
  const cache = new MemoryCache(savedAs(2, { title: '旧课' }))
  const migrate = (state: StoreRecord) => {
    state.title = null
    throw new Error('half way')
  }
  const storage = await start(cache, { version: 3, migrate })
  storage.getData().page = 4
  await afterTurn()
  expect(JSON.parse(cache.texts.lesson)).toEqual({ version: 2, state: { title: '旧课', page: 4 } })
})

test('a cache that fails at first costs nothing: the saved state comes back with the changes made since', async () => {
  const cache = new MemoryCache(savedAs(0, { title: '旧课', page: 9 }))
  cache.failure = new Error('Failed to open database')
  const storage = await start(cache)
  storage.getData().page = 2
  await afterTurn()
  expect(cache.writes).toEqual([])

  cache.failure = undefined
  storage.getData().page = 3
  await afterTurn()
  expect(storage.getData()).toEqual({ title: '旧课', page: 3 })
  expect(JSON.parse(cache.texts.lesson).state).toEqual({ title: '旧课', page: 3 })
})

test('a text that cannot be read is kept aside before a new state takes its place', async () => {
  const cache = new MemoryCache({ lesson: '{"version":1,"sta' })
  await start(cache)
  expect(cache.texts['lesson-unreadable']).toBe('{"version":1,"sta')
  expect(JSON.parse(cache.texts.lesson).state).toEqual({ title: '新课', page: 1 })
})

test('what is not to be kept is left out, unless it is empty', async () => {
  const cache = new MemoryCache(savedAs(0, {}))
  const storage = await start(cache, { noCacheProps: ['title', 'isOpen'] })
  storage.getData().isOpen = false
  await afterTurn()
  expect(JSON.parse(cache.texts.lesson).state).toEqual({ page: 1, isOpen: false })
})

test('changes are saved once for each turn, and once for each gap', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const cache = new MemoryCache(savedAs(0, {}))
  const storage = await start(cache, { saveGapMs: 60 })
  for (let page = 1; page <= 5; page++) {
    storage.getData().page = page
    storage.getData().title = `第${page}页`
    await vi.advanceTimersByTimeAsync(5)
  }
  expect(cache.writes).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(60)
  expect(cache.writes).toHaveLength(2)
  expect(JSON.parse(cache.texts.lesson).state).toEqual({ title: '第5页', page: 5 })
})
