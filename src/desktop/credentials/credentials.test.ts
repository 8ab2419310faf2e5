/*
 * Checks that a secret is kept in memory when every keyring call rejects, and that emptying a
 * secret also removes it from a working keyring.
 */
import { expect, test } from 'vitest'
import { CredentialsService } from './CredentialsService'

test('without a credential store a secret lasts as long as the app', async () => {
  const refuse = () => Promise.reject(new Error('AccessDenied'))
  const service = new CredentialsService({ warn: () => {} }, { get: refuse, set: refuse, delete: refuse })
  expect(await service.get('uninstall')).toBeNull()
  await service.set('uninstall', '123456')
  expect(await service.get('uninstall')).toBe('123456')
})

test('a secret that was emptied is not back at the next start', async () => {
  const store = new Map<string, string>()
  const keyring = {
    get: async (name: string) => store.get(name) ?? null,
    async set(name: string, secret: string) {
      // An empty secret can't be overwritten here, so the service has to get rid of "123456" in
      // another way.
      if (!secret) throw new Error('cannot be empty')
      store.set(name, secret)
    },
    delete: async (name: string) => store.delete(name),
  }
  // Each call makes a new service on the same keyring, so whatever the next one reads must have
  // come through the map.
  const start = () => new CredentialsService({ warn: () => {} }, keyring)
  await start().set('uninstall', '123456')
  expect(await start().get('uninstall')).toBe('123456')
  await start().set('uninstall', '')
  expect(await start().get('uninstall')).toBeNull()
})
