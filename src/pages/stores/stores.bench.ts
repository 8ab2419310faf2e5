import { expect, test } from 'vitest'
import { DeviceStatus, MonitorStatus, type TeachingDevice } from '@pages/classroom'
import { medianMs, report } from '../../../tools/benchmark'
import { bindStore, draftMiddleware, MemoryStorage, PersistStorage } from '.'
import { openTestStore } from './global/testing/openTestStore'

const devices = Array.from({ length: 210 }, (_, index) => ({
  teachingDeviceUid: `dev-${index}`,
  deviceUid: `dev-${index}`,
  clientId: `cli-${index}`,
  deviceName: `学生机 ${index}`,
  deviceCode: `${index}`,
  netInfos: ['eth0', 'wlan0'].map((model) => ({ ipAddress: '10.0.0.1', mac: '02:00:00:00:00:01', netMask: '', model })),
  bindUserName: '陈一诺 001',
  deviceStatus: DeviceStatus.connected,
  monitorStatus: MonitorStatus.connected,
  videoShm: { sharedMemoryName: `mon-12376-dev-${index}`, screenConfig: { width: 256, height: 144, fps: 1 } },
  allIngTeachingTypes: [],
})) as unknown as TeachingDevice[]

/** Turn by turn, so that other work on the machine slows both. */
async function besideFloor(action: () => unknown, unavoidable: () => unknown) {
  const rounds: [figure: number, floor: number][] = []
  for (let round = 0; round < 8; round++) rounds.push([await medianMs(50, action), await medianMs(50, unavoidable)])
  return { figure: Math.min(...rounds.map(([ms]) => ms)), floor: Math.min(...rounds.map(([, ms]) => ms)) }
}

test('set of 100 KB in a store that windows share', async (context) => {
  const store = bindStore(
    new MemoryStorage(),
    draftMiddleware(() => ({ devices })),
    { serialization: true },
  )
  let round = 0
  const changed = () => devices.map((device) => ({ ...device, offlineTime: ++round }))
  const { figure, floor } = await besideFloor(
    () => store.set({ devices: changed() }),
    () => JSON.parse(JSON.stringify(changed())),
  )
  report(context, { name: 'store set of 100 KB', figure, floor, unit: 'ms' })
  expect(figure).toBeLessThan(1.5 * floor)
})

test('saves while a class runs', async (context) => {
  let saves = 0
  const cache = {
    waitCanUse: async () => {},
    getItem: async () => '{"version":0,"state":{}}',
    setItem: async () => void (saves += 1),
    removeItem: async () => {},
    clear: async () => {},
  }
  const { ...state } = openTestStore({ teachingDevices: devices }).store.get()
  const backend = new PersistStorage({ name: 'global', cacheStorage: () => cache, saveGapMs: 1000 })
  const store = bindStore(backend, () => state, { serialization: true })
  await backend.waitInitialed()

  // Ten changes a second, as from the clock and from devices that come and go.
  for (let change = 0; change < 25; change++) {
    store.set({ storageUid: String(change) })
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  expect(saves).toBeLessThanOrEqual(3)

  const { figure, floor } = await besideFloor(
    () => backend['encodeState'](),
    () => JSON.stringify(state),
  )
  report(context, { name: 'one save of the global store', figure, floor, unit: 'ms' })
})
