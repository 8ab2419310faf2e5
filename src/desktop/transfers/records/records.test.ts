import { ScopedLogger } from '@shared/logger'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'
import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { push, record } from './testing'
import { UploadRecordHelper } from './UploadRecordHelper'
import { Writer } from './Writer'

let folder: string
let path: string
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'records-'))
  path = join(folder, 'upload.json')
})
afterEach(() => rm(folder, { recursive: true, maxRetries: 3 }))

const logger = new ScopedLogger(() => {}, 'app')
const { finish, ing, error, pending, stop } = Status

const stored = async () => JSON.parse(await readFile(path, 'utf8')).records as TransferRecord[]

test('what the user has stopped stays so, and a stopped folder starts from the beginning', () => {
  const uploads = new UploadRecordHelper(path, logger)
  uploads.pushRecord(record('dir', true, pending))
  uploads.updateProgress(push('dir', ing, 5))
  expect(uploads.setStatus(['dir'], stop)).toMatchObject([{ transferSize: 5, files: [{ transferSize: 0 }] }])
  expect(uploads.updateProgress(push('dir', ing, 7))).toBeUndefined()
  expect(uploads.updateProgress(push('unknown', ing))).toBeUndefined()
})

test('a burst of changes is written twice: at once, and in its last state', async () => {
  const writer = new Writer(path)
  const texts: number[] = []
  const write = (n: number) => writer.write(() => (texts.push(n), String(n)))
  await Promise.all(Array.from({ length: 21 }, (_, n) => write(n)))
  expect(texts).toEqual([0, 20])
  expect(await readFile(path, 'utf8')).toBe('20')

  await mkdir(join(folder, 'taken'))
  const failing = new Writer(join(folder, 'taken'))
  await expect(failing.write('x')).rejects.toThrow()
})

test('transfers that the end of the app has cut off can be started again', async () => {
  const before = new UploadRecordHelper(path, logger)
  before.pushRecord(record('a', false, ing), record('b', false, pending), record('c', false, finish))
  before.updateProgress(push('a', ing))
  before.updateProgress(push('c', finish))
  await expect.poll(async () => (await stored())[2].status).toBe(finish)

  const after = new UploadRecordHelper(path, logger)
  expect(after.listRecords().map(({ status }) => status)).toEqual([error, error, finish])
  expect(after.updateProgress(push('a', ing))?.status).toBe(ing)
})

test('a damaged record file is kept aside', async () => {
  await writeFile(path, '{"records": [{"recordU')
  new UploadRecordHelper(path, logger).pushRecord(record('new', false, pending))
  await expect.poll(stored).toHaveLength(1)
  const aside = (await readdir(folder)).find((name) => name.endsWith('.unreadable'))!
  expect(await readFile(join(folder, aside), 'utf8')).toContain('recordU')
})

test('records that cannot be read for a while are not replaced', async () => {
  await mkdir(path) // Reading a folder fails, and not because nothing is there.
  const uploads = new UploadRecordHelper(path, logger)
  uploads.pushRecord(record('new', false, pending))
  await rm(path, { recursive: true })
  await writeFile(path, JSON.stringify({ records: [record('old', false, finish)] }))
  uploads.pushRecord(record('newer', false, pending))
  await expect.poll(async () => (await stored()).map(({ recordUid }) => recordUid)).toEqual(['newer', 'new', 'old'])
})
