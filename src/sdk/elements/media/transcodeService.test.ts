import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ICoursewareService, type SyncOptions } from '../../kernel/ids/ICoursewareService'
import { IStorageService } from '../../kernel/ids/IStorageService'
import { ITranscodeService } from '../../kernel/ids/ITranscodeService'
import { testKernel } from '../../testing/testKernel'

let replies: (object | 'no answer')[]
let requests: string[]
beforeEach(() => {
  vi.useFakeTimers()
  requests = []
  vi.stubGlobal('fetch', async (url: string) => {
    requests.push(url)
    const reply = replies.shift() ?? { data: { progress: 100 } }
    if (reply === 'no answer') throw new Error('no answer')
    return Response.json(reply)
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function startService(isUploaded = true) {
  const sync = vi.fn<(options: SyncOptions) => void>()
  const files = [{ hash: 'h1', name: isUploaded ? 'key' : undefined }]
  const { get } = testKernel({
    doubles: [
      [IStorageService, { currentCourseware: { files } }],
      [ICoursewareService, { sync }],
    ],
  })
  const service = get(ITranscodeService)
  const told: string[] = []
  const ask = (name: string) =>
    void service.transcode('h1', {
      transcodeKey: name,
      callback: ({ isSuccess, transcodedUrl }) => told.push(`${name} ${isSuccess} ${transcodedUrl}`),
    })
  return { service, sync, told, ask }
}

test('all who wait for a file share its requests, and later ones hear at once', async () => {
  replies = [{ data: { progress: 35 } }, 'no answer', { data: { progress: -2, mp4Url: 'new' } }]
  const { service, told, ask } = startService()
  for (const name of ['first', 'gone', 'second']) ask(name)
  service.unRegister('h1', 'gone')
  await vi.advanceTimersByTimeAsync(2000)
  expect(requests).toHaveLength(2)
  await vi.advanceTimersByTimeAsync(9999)
  expect(told).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(told).toEqual(['first true new', 'second true new'])
  ask('late')
  expect(told.at(-1)).toBe('late true new')
  expect(requests).toEqual(Array(3).fill('/orvu/api/v1/courseware/file/mp4/progress/hash?hash=h1'))
})

test('a new file is uploaded first, and one that nobody can transcode plays as it is', async () => {
  replies = [{ data: {} }]
  const { sync, told, ask } = startService(false)
  ask('view')
  await vi.advanceTimersByTimeAsync(2000)
  expect(requests).toEqual([])
  const [{ isForceSync, cb }] = sync.mock.calls[0]
  expect(isForceSync).toBe(true)
  cb!({ isSuccess: false })
  await vi.advanceTimersByTimeAsync(0)
  expect(told).toEqual(['view false undefined'])
})
