import { expect, test } from 'vitest'
import type { DeviceItem, TeachingDevice } from '@pages/classroom'
import { allDevicesKey, findBroadcastTargets, toggleTarget } from './broadcastTargets'

const device = (clientId: string) => ({ clientId }) as TeachingDevice
const [grouped, single, other] = ['grouped', 'single', 'other'].map(device)
const all = [grouped, single, other]
const groups = [{ uid: 'group-1', type: 'group', children: [{ uid: 'grouped' }] }] as DeviceItem[]

for (const [name, selected, chart, expected] of [
  ['nobody is selected and there are no groups', [], [], all],
  ['nobody is selected', [], groups, undefined],
  ['the first selected device has no group', [single, grouped], groups, [single, grouped]],
  ['the first selected device sits in a group', [grouped, single], groups, undefined],
] as const) {
  test(`${expected ? 'a broadcast starts at once' : 'the teacher chooses among the groups'} when ${name}`, () => {
    expect(findBroadcastTargets([...selected], all, [...chart])).toEqual(expected)
  })
}

test('all devices and single groups exclude each other', () => {
  const steps = ['a', 'b', 'a', allDevicesKey, allDevicesKey]
  let ticked = [allDevicesKey]
  expect(steps.map((uid) => (ticked = toggleTarget(ticked, uid)))).toEqual([
    ['a'],
    ['a', 'b'],
    ['b'],
    [allDevicesKey],
    [],
  ])
})
