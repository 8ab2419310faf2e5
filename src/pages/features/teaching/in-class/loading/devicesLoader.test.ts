import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TeachingDevice } from '@pages/classroom'
import { createDevicesLoader, type LoadingState } from './createDevicesLoader'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const device = { teachingDeviceUid: 'dev-1', netInfos: [{ ipAddress: '10.0.0.11' }] } as TeachingDevice

function openRoom({ known = [], found = [], isLoginMode = true, driver = Promise.resolve() }: Record<string, any>) {
  let teachingDevices: TeachingDevice[] = known
  const happened: string[] = []
  const states: LoadingState[] = []
  const loader = createDevicesLoader({
    store: { get: () => ({ teachingDevices, isLoginMode: () => isLoginMode }) },
    manager: {
      async fetchNewDevices() {
        if (found instanceof Error) throw found
        teachingDevices = await found
      },
      startReconnectDevicesTask: (immediate) => void happened.push(`reconnect ${immediate}`),
      syncPoxlanDevices: async () => void happened.push('look on the network'),
    },
    accWs: {
      waitConnect: () => driver,
      call: async (_, param) => void happened.push(JSON.stringify(param)),
    },
    devicesOfRoom: async () => [device],
    logger: { error() {} },
  })
  void loader.load((state) => states.push(state))
  return { happened, states }
}

const skeleton = { firstLoading: true, firstError: false }
const wall = { firstLoading: false, firstError: false }

test('the skeleton stays for a moment, and the devices are looked for and connected', async () => {
  const { happened, states } = openRoom({ found: [device] })
  await vi.advanceTimersByTimeAsync(1299)
  expect(states).toEqual([skeleton])
  await vi.advanceTimersByTimeAsync(1)
  expect(states).toEqual([skeleton, wall])
  expect(happened.toSorted()).toEqual([
    'look on the network',
    'reconnect true',
    '{"interestNodeInfos":[{"nodeId":"dev-1","nodeIps":["10.0.0.11"]}]}',
  ])
})

test('devices that are known are connected while the cloud is still asked', async () => {
  const { happened } = openRoom({ known: [device], found: new Promise(() => {}) })
  await vi.advanceTimersByTimeAsync(0)
  expect(happened).toContain('reconnect true')
})

test('nothing is asked of a storage driver that still starts', async () => {
  const { happened } = openRoom({ found: [device], driver: new Promise(() => {}) })
  await vi.advanceTimersByTimeAsync(1300)
  expect(happened).toEqual(['reconnect true'])
})

for (const [name, room, last] of [
  ['devices that are known are shown at once', { known: [device], found: new Error() }, wall],
  ['a signed-in teacher is told when there are none', { found: new Error() }, { ...wall, firstError: true }],
  ['without login, none are none', { isLoginMode: false }, wall],
] as const) {
  test(name, async () => {
    const { states } = openRoom(room)
    await vi.advanceTimersByTimeAsync(1300)
    expect(states.at(-1)).toEqual(last)
  })
}
