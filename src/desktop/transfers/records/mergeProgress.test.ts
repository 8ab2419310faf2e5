import { FileTransferStatus as Status } from '@shared/transfer-record'
import { expect, test } from 'vitest'
import { mergeDownload, mergeUpload } from './mergeProgress'
import { push, record } from './testing'

const { finish, ing, error, caching, cacheError, pending, partialFinish } = Status

for (const [pushed, other, download, upload] of [
  ['finish', 'finish', finish, finish],
  ['cacheError', 'finish', partialFinish, partialFinish],
  ['error', 'cacheError', error, error],
  ['ing', 'error', ing, ing],
  ['finish', 'pending', ing, pending],
  ['caching', 'error', pending, pending],
] as const) {
  test(`a folder with one file in "${pushed}" and one in "${other}"`, () => {
    const states = [mergeDownload, mergeUpload].map((merge) => {
      const folder = record('dir', true, pending, Status[other])
      merge(folder, push('dir', Status[pushed]), Date.now())
      return folder.status
    })
    expect(states).toEqual([download, upload])
  })
}

test('a single upload shows preparing as waiting, keeps its amount meanwhile, and learns its content id', () => {
  const upload = record('0', false, pending)
  const state = (status: Status, transferSize: number) => {
    mergeUpload(upload, push('0', status, transferSize), Date.now())
    return [upload.status, upload.transferSize]
  }
  expect(state(ing, 5)).toEqual([ing, 5])
  expect(state(caching, 0)).toEqual([pending, 5])
  expect(state(cacheError, 5)).toEqual([error, 5])
  mergeUpload(upload, { ...push('0', finish, 10), cid: 'c', fileKey: 'k' }, 7)
  expect(upload).toMatchObject({ finishTime: 7, files: [{ fileCid: 'c', fileKey: 'k' }] })
})

test('a download keeps the size that was asked for, and its amount when it fails', () => {
  const download = { ...record('0', false, pending), startTime: 1000 }
  mergeDownload(download, { ...push('0', ing, 5), totalSize: 12 }, 2000)
  mergeDownload(download, push('0', error, 0), 2000)
  expect(download).toMatchObject({ totalSize: 10, transferSize: 5, status: error })
  mergeDownload(download, push('0', finish, 10), 3000)
  expect(download).toMatchObject({ transferSize: 10, totalDuration: 2000 })
})
