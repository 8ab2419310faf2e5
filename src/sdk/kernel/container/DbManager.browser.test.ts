/*
 * Writes through one kernel and reads back through a second one.
 */
import { expect, test } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { IDbManager } from '../ids/IDbManager'

test('values outlive the page that kept them, each store on its own', async () => {
  const db = testKernel().get(IDbManager)
  // Not awaited: of two writes to one key, the later call must win.
  db.set('COURSEWARE', 'c1', { version: 1 })
  expect(await db.set('COURSEWARE', 'c1', { version: 2 })).toBe(true)
  // Zero is refused, and nothing is stored.
  expect(await db.set('FILE', 'c1', 0)).toBe(false)
  expect(await testKernel().get(IDbManager).get('COURSEWARE', 'c1')).toEqual({ version: 2 })
  expect(await db.get('FILE', 'c1')).toBe(null)
  await db.remove('COURSEWARE', 'c1')
  expect(await db.get('COURSEWARE', 'c1')).toBe(null)
})
