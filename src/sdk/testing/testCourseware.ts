import { vi } from 'vitest'
import type { DataProviderOptions, SdkOptions } from '../kernel/config/SdkConfig'
import { ICoursewareService, type SyncResult } from '../kernel/ids/ICoursewareService'
import { IDbManager } from '../kernel/ids/IDbManager'
import { IInitDataProvider } from '../kernel/ids/IInitDataProvider'
import { IModelService } from '../kernel/ids/IModelService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { missingServices } from './missingServices'
import { testStorage } from './testStorage'

/** What stays on the machine when a page closes. */
export function testDisk() {
  const entries = new Map<string, unknown>()
  const keyOf = (store: string, key: string) => `${store}/${key}`
  return {
    entries,
    async set(store: string, key: string, value: unknown) {
      if (key && value) entries.set(keyOf(store, key), structuredClone(value))
      return true
    },
    get: async (store: string, key: string) => structuredClone(entries.get(keyOf(store, key))),
    remove: async (store: string, key: string) => entries.delete(keyOf(store, key)),
    destroy() {},
  }
}

interface TestPage {
  /** Address of the courseware service, to which the page's own server hands on. */
  service: string
  editMode?: 'edit' | 'play'
  disk?: ReturnType<typeof testDisk>
  options?: SdkOptions
}

/** A page of its own with the whole road from the courseware service to the stage. Undo its globals after the test. */
export function testPage({ service, editMode = 'edit', disk = testDisk(), options }: TestPage) {
  vi.unstubAllGlobals()
  const { fetch } = globalThis
  vi.stubGlobal('fetch', (url: string, init?: RequestInit) => fetch(new URL(url, service), init))
  const idle: IdleDeadline = { didTimeout: false, timeRemaining: () => 50 }
  vi.stubGlobal('requestIdleCallback', (callback: IdleRequestCallback) => setTimeout(callback, 0, idle))
  vi.stubGlobal('requestAnimationFrame', () => 0)
  vi.stubGlobal('cancelAnimationFrame', () => {})

  const kernel = testStorage({
    slides: 0,
    doubles: [...missingServices, [IDbManager, disk]],
    config: { editMode, options: { coursewareSigningKey: 'demokey', ...options } },
  })
  const { get } = kernel
  const courseware = get(ICoursewareService)
  return {
    ...kernel,
    courseware,
    disk,
    async open(options: DataProviderOptions) {
      const provider = { type: 'fetch', options: { accessType: 'normal', ...options } } as const
      const result = await courseware.open(provider)
      if (!result.isSuccess) return result
      get(IInitDataProvider).build(provider)
      get(ISlideService).triggerSlideMount()
      return result
    },
    slideAt: (index: number) => get(IModelService).getModelSync(get(IStageService).getSlideIds()[index], 'Slide')!,
    sync: () => new Promise<SyncResult>((cb) => courseware.sync({ isForceSync: true, cb })),
  }
}
