import type { ServiceRpcPush } from '@shared/service-rpc'
import type { UpdateProgress } from '@shared/update'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { startStandIn } from '../../../standins/testing'
import { startLink } from '../classroom-link/testing'
import { readRegistryValue } from '../local-programs/readRegistryValue'
import { AppUpdateService } from './AppUpdateService'

/**
 * An answer in the form that `REG QUERY` prints: the key, then an indented line with name, type
 * and value. The path holds blanks itself, so splitting at each blank would end it at
 * `C:\Program`.
 */
const registryAnswer =
  '\r\nHKEY_LOCAL_MACHINE\\SOFTWARE\\Dravo\\DravoMirabolTeacher\r\n    ExePath    REG_SZ    C:\\Program Files\\Dravo Teacher\\app.exe\r\n\r\n'

/**
 * Unless told otherwise, the platform is Linux and each call to the service succeeds at once with
 * undefined.
 */
function startService({ platform = 'linux', call = async (): Promise<unknown> => undefined } = {}) {
  // Does nothing until the constructor of the service subscribes and puts its own handler here.
  let push: (message?: ServiceRpcPush<any>) => void = () => {}
  const ws = {
    call: vi.fn(call),
    // Keeps only the latest handler and ignores the event's name, which is enough because the
    // service subscribes once.
    on: (_event: string, handler: typeof push) => {
      push = handler
      return () => {}
    },
  }
  const app = { relaunch: vi.fn(), quit: vi.fn(async () => {}) }
  const silent = { info() {}, warn() {}, debug() {}, error() {}, errorWithNoCaptureException() {} }
  const askForInstalledApp = async () => Buffer.from(registryAnswer)
  const logger = { scope: () => silent } as never
  const service = new AppUpdateService(ws, { app }, logger, { platform, askForInstalledApp })
  return { service, ws, app, push: (message: ServiceRpcPush<any>) => push(message) }
}

test('every listening page hears the news of an update until it stops listening', () => {
  const { service, push } = startService()
  const heard: string[] = []
  const stop = service.onProgress(({ progress }) => heard.push(`a${progress}`))
  service.onProgress(({ progress }) => heard.push(`b${progress}`))
  service.onAutoUpdate(({ targetVersion }) => heard.push(targetVersion))
  push({ method: 'update.progress.push', param: { stage: 'download', progress: 1 } })
  // Falls between the two progress messages, so `a1` is expected but no `a2`, while the other
  // listener still hears `b2`.
  stop()
  push({ method: 'update.progress.push', param: { stage: 'download', progress: 2 } })
  push({ method: 'update.checkUpdate.push', param: { targetVersion: '2.0' } })
  // Stands for the pushes that have nothing to do with updates; it must add nothing to the list.
  push({ method: 'sysinfo.systemInfo.push', param: {} })
  // Can be checked without waiting, since an emitter runs its listeners at once and in the order
  // in which they were added.
  expect(heard).toEqual(['a1', 'b1', 'b2', '2.0'])
})

test('an update that the classroom service offers is downloaded and set up, its progress told to the pages', async () => {
  const {
    ws,
    logger,
    service: classroom,
    end,
  } = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  // Ends the link even if an expectation below fails.
  onTestFinished(end)
  await classroom.set({ update: { action: 'update', targetVersion: '2.0' } })
  const service = new AppUpdateService(ws, { app: { relaunch() {}, quit: async () => {} } }, logger)
  // The listener stays after the promise is fulfilled; further reports then change nothing.
  const hasFinished = (wanted: UpdateProgress['stage']) =>
    new Promise<void>((resolve) =>
      service.onProgress(({ stage, progress }) => stage === wanted && progress === 100 && resolve()),
    )

  expect(await service.checkUpdate()).toMatchObject({ action: 'update', targetVersion: '2.0' })
  // The array is built from left to right, so the listener is there before the download starts and
  // can't miss its end.
  await Promise.all([hasFinished('download'), service.startDownload()])
  // The finished download no longer counts as updating, but its last progress can still be asked
  // for.
  expect(await service.isUpdating()).toEqual({ isUpdating: false, progress: { stage: 'download', progress: 100 } })
  await Promise.all([hasFinished('setup'), service.startSetup()])
})

for (const [platform, path] of [
  ['linux', undefined],
  ['win32', 'C:\\Program Files\\Dravo Teacher\\app.exe'],
] as const) {
  test(`a relaunch on ${platform} waits five seconds at most and starts ${path ?? 'the running program'}`, async () => {
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    // This call never settles, so nothing but the time limit can end the wait.
    const { service, app } = startService({ platform, call: () => new Promise(() => {}) })
    const relaunch = service.manualRelaunch('dravo-ykr-teacher')
    // The lookup takes no fake time, so the limit runs out at 5000: nothing may have quit at 4999,
    // and one more millisecond is enough. The async variant also lets the promises before the
    // timer settle.
    await vi.advanceTimersByTimeAsync(4999)
    expect(app.quit).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1)
    await relaunch
    expect(app.relaunch).toHaveBeenCalledWith(path)
    expect(app.quit).toHaveBeenCalledOnce()
  })
}

test('only the teacher app is relaunched', async () => {
  const { service, ws, app } = startService()
  await expect(service.manualRelaunch('dravo-ykr-student')).rejects.toThrow(
    'invalid relaunch app type: dravo-ykr-student',
  )
  // The name is refused before the farewell, so neither the service nor the shell was called.
  expect([ws.call, app.quit].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
})

test('the installed path keeps its Chinese characters', () => {
  // The four bytes in the middle are not valid UTF-8, so the answer is put together as a buffer
  // instead of a text.
  const answer = Buffer.concat([
    Buffer.from('  ExePath    REG_SZ    D:\\'),
    Buffer.from([0xbf, 0xce, 0xcc, 0xc3]),
    Buffer.from('\\a.exe\r\n\r\n'),
  ])
  expect(readRegistryValue(answer, 'win32')).toBe('D:\\课堂\\a.exe')
})
