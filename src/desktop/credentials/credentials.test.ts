import { expect, test } from 'vitest'
import { CredentialsService } from './CredentialsService'

test('without a credential store a secret lasts as long as the app', async () => {
  const refuse = () => Promise.reject(new Error('AccessDenied'))
  const service = new CredentialsService({ warn: () => {} }, { get: refuse, set: refuse })
  expect(await service.get('uninstall')).toBeNull()
  await service.set('uninstall', '123456')
  expect(await service.get('uninstall')).toBe('123456')
})
