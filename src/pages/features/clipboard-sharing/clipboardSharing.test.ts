import { expect, test, vi } from 'vitest'
import type { ClipboardCommands, ClipboardSendResult } from '@shared/channels/clipboard'
import { createClipboardSharing } from './createClipboardSharing'

type Handler = (...args: any[]) => void

/** A remote control of the device "a", which notes in order what the sharing does. */
async function startSharing(settings = {}) {
  const happened: string[] = []
  const handlers: Record<string, Handler> = {}
  const note = (what: string, answer?: unknown) => (value?: unknown) => {
    happened.push(value === undefined ? what : `${what} ${JSON.stringify(value)}`)
    return answer as any
  }
  const listen = (name: string) => (handler: Handler) => {
    handlers[name] = handler
    return () => delete handlers[name]
  }
  const done = Promise.resolve(true)
  const sharing = createClipboardSharing({
    clipboard: {
      start: note('start', done),
      stop: note('stop', done),
      requestSend: note('take clipboard', done),
      receiveText: note('write text', done),
      receiveTextFile: note('write long text', done),
      receiveFiles: note('write files', done),
      cancelAll: note('cancel'),
      onRequestSendFinished: listen('taken'),
      onClipboardUpdate: listen('copied'),
      onSendProgress: listen('upload'),
      onReceiveProgress: listen('download'),
    } as unknown as ClipboardCommands,
    ykr: {
      async forwardToStudent(method, uids, params) {
        note(`to ${uids}: ${method.split('.').at(-1)}`)(params)
      },
      onReceiveStudentNotify: listen('student'),
    },
    settings: () => ({ sync: true, send: true, receive: true, ...settings }),
    controlledUids: () => ['a'],
    showBesideName: (text) => text && note('beside name')(text),
    tellEverywhere: note('tell'),
    clearMessage() {},
    logger: { error: vi.fn() },
  })
  await sharing.startClipboardSharing()
  await done
  const student = (name: string, params: unknown, teachingDeviceUid = 'a') =>
    handlers.student?.({ method: `student.remoteControl.clipboard.${name}`, params }, { teachingDeviceUid })
  return { ...sharing, handlers, student, happened, take: () => happened.splice(0) }
}

const text = (content: string): ClipboardSendResult => ({ type: 'text', data: { text: content } })

test('what the teacher copied goes to the students when the teacher turns to them', async () => {
  const { active, unActive, handlers, take } = await startSharing()
  take()
  handlers.copied()
  active()
  handlers.taken(text('hello'))
  expect(take()).toEqual([
    'to a: requestSyncCancel null',
    'take clipboard',
    'to a: receive {"type":"text","data":{"text":"hello"}}',
  ])
  unActive()
  handlers.taken(text('later'))
  expect(take()).toEqual(['to a: requestSync null'])
  active()
  expect(take()).toEqual(['to a: receive {"type":"text","data":{"text":"later"}}'])
})

test('a student’s content waits until the teacher leaves, and gives way to newer content of the teacher', async () => {
  const { active, unActive, handlers, student, happened, take } = await startSharing()
  active()
  student('receive', text('from a'))
  take()
  unActive()
  await vi.waitFor(() => expect(happened).toEqual(['write text "from a"', 'tell "剪贴板同步完成"']))

  active()
  student('receive', { type: 'text', data: { fileCid: 'cid' } })
  handlers.taken(text('newer'))
  take()
  unActive()
  expect(take()).toEqual(['to a: requestSync null'])
})

test('nobody but the controlled student writes to the clipboard', async () => {
  const { student, take } = await startSharing()
  take()
  student('receive', text('from b'), 'b')
  student('toString', null)
  expect(take()).toEqual([])
  student('receive', { type: 'file', data: { fileArray: [] } })
  expect(take()).toEqual(['write files []'])
})

test('uploads fill the first tenth of the progress, downloads the rest', async () => {
  const { active, handlers, student, take } = await startSharing()
  take()
  handlers.upload({ progress: 0.5 })
  student('receiveProgress', { progress: 0.55 })
  handlers.download({ progress: 1 })
  expect(take()).toEqual([
    'beside name "同步剪贴板内容 5%"',
    'beside name "同步剪贴板内容 60%"',
    'beside name "同步剪贴板内容 100%"',
    'tell "同步剪贴板内容 100%"',
  ])
  active()
  take()
  student('sendProgress', { progress: 1 })
  expect(take()).toEqual([])
})

for (const [setting, expected] of [
  [{ sync: false }, []],
  [{ send: false }, ['start', 'to a: requestSync null']],
  [{ receive: false }, ['start', 'take clipboard']],
] as const) {
  test(`with ${JSON.stringify(setting)} that way stays closed`, async () => {
    const { active, unActive, student, take } = await startSharing(setting)
    active()
    unActive()
    expect(take()).toEqual(expected)
    student('receive', text('from a'))
    expect(take()).toEqual('send' in setting ? ['write text "from a"'] : [])
  })
}
