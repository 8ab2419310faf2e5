/*
 * Checks which student messages the gate lets through, how much a device may say and what is
 * logged of the rest. Most tests ask a gate directly and collect its log lines; the last sends
 * pushes through a whole link.
 */
import { studentMessageForms } from '@shared/studentMessages'
import { afterEach, expect, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { startStandIn } from '../../../standins/testing'
import { StudentGate } from './StudentGate'
import { startLink } from './testing'

afterEach(() => void vi.useRealTimers())

function openGate() {
  const lines: unknown[][] = []
  const gate = new StudentGate({ error: (...line: unknown[]) => lines.push(line) })
  // Gives the method of an admitted message, else `undefined`. With 0 characters a message still
  // costs 500.
  const say = (method: unknown, params: unknown, teachingDeviceUid: unknown = 'd1', characters = 0) =>
    gate.admit({ data: { method, params }, student: { teachingDeviceUid } }, characters)?.data.method
  return { gate, lines, say }
}

test('what a student device says in another form than agreed is dropped, and logged once', () => {
  const { gate, lines, say } = openGate()
  // Keeps the methods whose form refuses `null`, as the others may come without params.
  const withParams = Object.entries(studentMessageForms).filter(([, form]) => !form.safeParse(null).success)
  const wrong = [null, 7, 'text', [], {}, { message: { content: {} } }, { resources: [null] }, { progress: 1e9 }]
  for (const [method] of withParams) for (const params of wrong) expect(say(method, params), method).toBeUndefined()
  for (const method of [undefined, {}, 'constructor', 'teacher.remoteControl.openAPP'])
    expect(say(method, {})).toBeUndefined()
  // One line for each method, however many wrong params it came with, and one for the four unknown
  // methods, which share the name `unknown`.
  expect(lines).toHaveLength(withParams.length + 1)

  // `undefined` takes the default device `d1`; the `null` below does not, and so stands for a
  // missing id.
  expect(say('student.handsUp.request', null, undefined)).toBe('student.handsUp.request')
  expect(say('student.handsUp.request', null, null), 'the classroom service names no device').toBeUndefined()
  for (const param of [null, {}, { data: null }]) expect(gate.admit(param, 0)).toBeUndefined()
})

// A long message costs 400,000 + 500, so two fit into 1,000,000 and a third does not. A short one
// costs 100 + 500, which fits 1,666 times.
for (const [kind, characters, atOnce] of [
  ['long messages', 400_000, 2],
  ['short ones', 100, 1666],
] as const)
  test(`a device that floods the class with ${kind} is cut short, and heard again later`, () => {
    // The clock stands still, so nothing is refilled during the flood.
    vi.useFakeTimers({ toFake: ['performance'] })
    const { lines, say } = openGate()
    const raise = (device: string) => say('student.handsUp.request', null, device, characters)
    const heard = Array.from({ length: 5000 }, () => raise('loud')).filter(Boolean)
    expect(heard).toHaveLength(atOnce)
    expect(raise('quiet')).toBeDefined()
    expect(lines).toHaveLength(1)
    // 60 s at 20,000 a second would give 1,200,000, but the allowance stops at 1,000,000.
    vi.advanceTimersByTime(60_000)
    expect(raise('loud')).toBeDefined()
  })

test('nobody gets what a device adds to a message that says nothing more', () => {
  const { gate } = openGate()
  // Arrays nested 100,000 deep, in a message whose params should come out as `null`.
  const data = { method: 'student.handsUp.request', params: JSON.parse('['.repeat(1e5) + ']'.repeat(1e5)) }
  expect(gate.admit({ data, student: { teachingDeviceUid: 'd1' } }, 2e5)?.data.params).toBeNull()
})

test('a device that tells the progress of a transfer all the time can still say that it has ended', () => {
  const { say } = openGate()
  const tell = () => say('student.remoteControl.clipboard.receiveProgress', { progress: 0.5 })
  // Progress is refused once it would leave less than 500,000 of the allowance, after about 1,000
  // messages of 500 each. The end of the transfer may draw on that rest.
  expect(Array.from({ length: 5000 }, tell)).toContain(undefined)
  expect(say('student.remoteControl.clipboard.receiveSuccess', null)).toBeDefined()
})

test('what a student device may not say reaches neither the log nor anybody who listens to the link', async () => {
  const link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  const heard: unknown[] = []
  link.ws.on('Message', (message) => heard.push(message?.param.data.method))
  // The forbidden one goes first: when the second is heard, the first has already been dropped.
  for (const method of ['student.floods', 'student.handsUp.request']) {
    const param = { data: { method, params: 'x'.repeat(1000) }, student: { teachingDeviceUid: 'd1' } }
    await link.service.post('/control/push', { method: 'generic.forward.studentRequest.notify', param })
  }
  await expect.poll(() => heard).toEqual(['student.handsUp.request'])
  expect(link.logged().join('\n')).not.toContain('student.floods')
  await link.end()
})
