/*
 * Checks how `FontCheck` merges stored answers with its own, using a double for the database that
 * records each write.
 */
import { expect, test } from 'vitest'
import { IDbManager } from '../../kernel/ids/IDbManager'
import { testKernel } from '../../testing/testKernel'
import { FontCheck } from './fontCheck'

test('fonts that earlier pages have tried are not tried again', async () => {
  const stored: unknown[] = []
  const db = { get: async () => ({ KaiTi: true, Arial: false }), set: (...args: unknown[]) => stored.push(args) }
  testKernel({ doubles: [[IDbManager, db]] })
  const fontCheck = new FontCheck()
  expect(await fontCheck.isSupportFont('Arial')).toBe(true)
  fontCheck.updateDB()
  // Nothing is written before `initSupportFont` has fetched the database.
  expect(stored).toEqual([])

  await fontCheck.initSupportFont()
  expect(await fontCheck.isSupportFont('KaiTi')).toBe(true)
  fontCheck.updateDB()
  // KaiTi comes from the store; for Arial this page's true replaces the stored false.
  expect(stored).toEqual([['SOUPPORT_FONT', 'data', { KaiTi: true, Arial: true }]])
})
