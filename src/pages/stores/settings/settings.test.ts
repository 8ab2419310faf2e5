import { expect, test, vi } from 'vitest'
import { bindStore, draftMiddleware, PersistStorage } from '..'
import type { PersistCache } from '../types'
import { createSettings, loadPassword, savedSettings } from './createSettings'
import type { SettingsStoreState } from './types'

function memoryCache(text?: string): PersistCache & { text?: string } {
  return {
    text,
    waitCanUse: async () => {},
    async getItem() {
      return this.text
    },
    async setItem(_, saved) {
      this.text = saved
    },
    removeItem: async () => {},
    clear: async () => {},
  }
}

async function start({ saved, keyring = {} }: { saved?: string; keyring?: Record<string, string> | null } = {}) {
  const credentials = {
    get: async (name: string) => keyring![name] ?? null,
    set: async (name: string, secret: string) => void (keyring![name] = secret),
  }
  const tools = { credentials, logger: { error: vi.fn() } }
  const cache = memoryCache(saved)
  const backend = new PersistStorage({ name: 'settings', cacheStorage: () => cache, ...savedSettings }, tools.logger)
  const store = bindStore<SettingsStoreState>(backend, draftMiddleware(createSettings(tools)), { serialization: true })
  await backend.waitInitialed()
  await loadPassword(store, tools)
  await new Promise((resolve) => setTimeout(resolve, 5))
  const password = () => store.get().forStudentSetting.studentUninstallPassword
  return { store, cache, password }
}

test('the uninstall password comes back from the credential store and is in no file', async () => {
  const keyring = {}
  const { store, cache } = await start({ keyring })
  store.get().setUnInstallPassword('s3cret')
  store.get().setHandsUp(true)
  await vi.waitFor(() => expect(cache.text).toContain('"studentHandsUpEnabled":true'))
  expect(cache.text).not.toContain('s3cret')

  const next = await start({ keyring, saved: cache.text })
  expect([next.password(), next.store.get().forStudentSetting.studentHandsUpEnabled]).toEqual(['s3cret', true])
})

test('a password that was saved in the clear moves to the credential store', async () => {
  const keyring = {}
  const saved = '{"version":0,"state":{"forStudentSetting":{"studentUninstallPassword":"s3cret"}}}'
  const { cache, password } = await start({ keyring, saved })
  expect([Object.values(keyring), password()]).toEqual([['s3cret'], 's3cret'])
  expect(cache.text).not.toContain('s3cret')
})

test('settings that an earlier version did not have start with their defaults', async () => {
  const saved = '{"version":0,"state":{"forTeachingSetting":{"exams":true},"remoteControlSetting":{"clipboard":{}}}}'
  const { store } = await start({ saved })
  expect(store.get()).toMatchObject({
    forTeachingSetting: { clearGroup: false, discussionBoard: false, exams: true },
    remoteControlSetting: { clipboard: { sync: true } },
  })
})

test('without a credential store the password lasts until the app ends', async () => {
  const { store, cache, password } = await start({ keyring: null })
  store.get().setUnInstallPassword('s3cret')
  await new Promise((resolve) => setTimeout(resolve, 5))
  expect(password()).toBe('s3cret')
  expect(cache.text).not.toContain('s3cret')
})
