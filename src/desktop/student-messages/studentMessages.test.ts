import { writeProgram } from '@shell/testing/writeProgram'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startLink } from '../classroom-link/testing'
import { YkrCppService } from './YkrCppService'

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
let messages: YkrCppService
beforeEach(async () => {
  link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  // The discovery folder doubles as the companion folder, so the service looks for its programs in
  // cppService below it, where installProgram puts them.
  messages = new YkrCppService(link.ws, { companionFolder: link.discoveryFolder }, link.logger)
})
afterEach(() => link.end())

test('a message to students names every device in order', async () => {
  await messages.forwardToStudent('teacher.handsUp.cancel', ['d1', 'd2'], null)
  expect((await link.service.log('generic.forward.teacherRequest'))[0].body).toEqual({
    students: [{ teachingDeviceUid: 'd1' }, { teachingDeviceUid: 'd2' }],
    data: { method: 'teacher.handsUp.cancel', params: null },
  })
})

test('messages of students reach every listener until it ends', async () => {
  const [first, second] = [vi.fn(), vi.fn()]
  const off = messages.onReceiveStudentNotify(first)
  messages.onReceiveStudentNotify(second)
  const param = { data: { method: 'student.handsUp.request', params: null }, student: { teachingDeviceUid: 'd1' } }
  const push = () => link.service.post('/control/push', { method: 'generic.forward.studentRequest.notify', param })
  await push()
  await expect.poll(() => second.mock.calls.length).toBe(1)
  off()
  await push()
  // The second listener proves that the push has arrived. Only then does the single call of the
  // first show that it had really stopped listening.
  await expect.poll(() => second.mock.calls.length).toBe(2)
  expect(first.mock.calls).toEqual([[param.data, param.student]])
})

function installProgram(name: string, script: string) {
  const folder = join(link.discoveryFolder, 'cppService')
  writeProgram(join(folder, name), script)
  // A file that isn't there yet reads as empty text, so the tests can poll until the script has
  // written it.
  return (file: string) => readFile(join(folder, file), 'utf8').catch(() => '')
}

test('the launch script gets the name of an app as one argument, whatever it holds', async () => {
  // Each argument is written with a bar after it, so a name split at its spaces would show more
  // than one bar.
  const read = installProgram('start_process.sh', 'printf "%s|" "$@" > "$(dirname "$0")/args"')
  messages.openApp('a b; touch "$HOME"')
  await expect.poll(() => read('args')).toBe('a b; touch "$HOME"|')
})

test('the classroom program runs in its folder until it is closed', async () => {
  // The shell writes its own process number, and exec keeps that number for sleep. The number read
  // below is therefore that of the process which close must end.
  const read = installProgram('quendal', 'echo $$ > pid; exec sleep 60')
  messages.start()
  await expect.poll(() => read('pid')).not.toBe('')
  const pid = Number(await read('pid'))
  messages.close()
  await expect.poll(() => link.logged()).toContain('ykrCppServer close')
  // Signal 0 only asks whether the process exists; ESRCH means that it doesn't. The exit has to be
  // logged first, as the kill doesn't wait for the end.
  expect(() => process.kill(pid, 0)).toThrow('ESRCH')
})
