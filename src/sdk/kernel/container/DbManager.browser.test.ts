import { expect, test, vi } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { IDbManager } from '../ids/IDbManager'

test('values outlive the page that kept them, each store on its own', async () => {
  const db = testKernel().get(IDbManager)
  db.set('COURSEWARE', 'c1', { version: 1 })
  db.set('COURSEWARE', 'c1', { version: 2 })
  db.set('FILE', 'c1', 0)
  await vi.waitFor(async () =>
    expect(await testKernel().get(IDbManager).get('COURSEWARE', 'c1')).toEqual({ version: 2 }),
  )
  expect(await db.get('FILE', 'c1')).toBe(null)
  db.remove('COURSEWARE', 'c1')
  expect(await db.get('COURSEWARE', 'c1')).toBe(null)
})
