/*
 * Drives createDeviceSearch against a fake driver link, a fake node list and a plain object as the
 * store. Fake timers stand in for the poll gap, the delay after the last probe and the time limit,
 * so the tests step through exact milliseconds. openSearch builds the whole set for each test and
 * returns the search together with readers for what it has listed, ticked and asked of the driver.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WakeUpDevice } from '@pages/classroom'
import type { PeerNode } from '@shared/channels/transfers'
import { TestLink } from '@pages/stores/global/testing/openTestStore'
import { createDeviceSearch } from './createDeviceSearch'

// The void keeps the hook from returning what useFakeTimers returns, since vitest takes a function
// returned from beforeEach as a cleanup.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const driver = 'acc.storageDriver.mgmtService'

const node = (host: number, hostname?: string): PeerNode => ({
  connInterfaceInfo: { macAddr: `mac-${host}`, localIp: `10.0.0.${host}` },
  allInterfaceInfo: [
    { localIp: `10.0.0.${host}`, macAddr: `mac-${host}`, netMask: '255.255.255.0', etherName: 'eth0' },
  ],
  appMetaData: { rule: 0, appCode: 'dravo-ykr-student', hostname },
})

/** A search on a network whose students a test adds to `network`. */
function openSearch() {
  // Records the calls made to the driver, lets a test emit its messages and answers with what is
  // put in `answers`.
  const accWs = new TestLink()
  const network: PeerNode[] = []
  const state = {
    ipRangeSearchParams: ['10.0.0.1', '10.0.0.254', '10.0.0.2', '255.255.255.0'] as [string, string, string, string],
    deviceList: [] as WakeUpDevice[],
    selectedDeviceList: [] as WakeUpDevice[],
  }
  // Hands out a copy, so a device that a test adds later shows up only in the next poll.
  const listNode = vi.fn(async () => ({ peerNodeInfos: [...network] }))
  const running: boolean[] = []
  const onFailed = vi.fn()
  const search = createDeviceSearch({
    store: { get: () => state, set: (change) => void Object.assign(state, change) },
    accWs,
    accNode: { listNode },
    onRunningChange: (isRunning) => void running.push(isRunning),
    onFailed,
  })
  const names = (devices: WakeUpDevice[]) => devices.map(({ deviceName }) => deviceName).join()
  return {
    ...search,
    accWs,
    network,
    state,
    listNode,
    onFailed,
    // Undefined until the first change, so a search that never started is not mistaken for one
    // that has ended.
    isRunning: () => running.at(-1),
    listed: () => names(state.deviceList),
    ticked: () => names(state.selectedDeviceList),
    // Drops the driver prefix, which leaves names such as startDiscovery to compare.
    asked: () => accWs.calls.map(({ method }) => method.replace(`${driver}.`, '')),
  }
}

test('a search for a new room lists and ticks every device as it is found', async () => {
  const search = openSearch()
  // The second call comes while the first search runs and must do nothing. The single
  // startDiscovery at the end of the test proves it.
  void search.startSearchTask(true)
  void search.startSearchTask(true)
  search.network.push(node(5, 'PC-05'))
  await vi.advanceTimersByTimeAsync(500)
  expect(search.state.deviceList).toEqual([
    {
      deviceUid: 'mac-5',
      clientId: 'mac-5',
      mac: 'mac-5',
      ipAddress: '10.0.0.5',
      deviceName: 'PC-05',
      osName: 'PC-05',
      code: '',
      netInfos: [{ ipAddress: '10.0.0.5', mac: 'mac-5', netMask: '255.255.255.0', model: 'eth0' }],
    },
  ])
  // Without a hostname the device goes by its address, here 10.0.0.6.
  search.network.push(node(6))
  await vi.advanceTimersByTimeAsync(500)
  expect(search.ticked()).toBe('PC-05,10.0.0.6')
  expect(search.asked()).toEqual(['startDiscovery'])
})

test('a later search keeps a tick only while its device is found', async () => {
  const search = openSearch()
  search.network.push(node(5, 'PC-05'), node(6, 'PC-06'))
  void search.startSearchTask(false)
  await vi.advanceTimersByTimeAsync(500)
  // Ticks PC-05 the way a teacher would between two polls. The next poll finds both devices again
  // and has to leave this tick alone.
  search.state.selectedDeviceList = search.state.deviceList.slice(0, 1)
  await vi.advanceTimersByTimeAsync(500)
  expect([search.listed(), search.ticked()]).toEqual(['PC-05,PC-06', 'PC-05'])
  // PC-05 leaves the network, so the next poll drops it from the list and from the ticks. PC-06
  // was never ticked and stays that way.
  search.network.shift()
  await vi.advanceTimersByTimeAsync(500)
  expect([search.listed(), search.ticked()]).toEqual(['PC-06', ''])
})

for (const [name, end, afterMs] of [
  [
    'a second after the driver has probed all',
    (accWs) => accWs.emit('Message', { method: `${driver}.noticeIpDetectEnd` }),
    1000,
  ],
  ['after 20 seconds', () => {}, 20_000],
] as [string, (accWs: TestLink) => void, number][])
  test(`a search ends ${name}`, async () => {
    const search = openSearch()
    void search.startSearchTask(false)
    // Lets the answer to startDiscovery arrive without moving the clock, so the 20 seconds count
    // from here.
    await vi.advanceTimersByTimeAsync(0)
    end(search.accWs)
    // One millisecond short of the end the search must still run, and the next millisecond must
    // end it.
    await vi.advanceTimersByTimeAsync(afterMs - 1)
    expect(search.isRunning()).toBe(true)
    await vi.advanceTimersByTimeAsync(1)
    expect(search.isRunning()).toBe(false)
    // The count must not grow in the 5 seconds that follow, which would have room for ten more
    // polls.
    const polls = search.listNode.mock.calls.length
    await vi.advanceTimersByTimeAsync(5000)
    expect(search.listNode).toHaveBeenCalledTimes(polls)
    expect(search.asked()).toEqual(['startDiscovery', 'stopDiscovery'])
  })

test('a search that cannot start ends at once and keeps the list', async () => {
  const search = openSearch()
  // Makes the call to the driver fail. The search then ends before its first poll, so nothing can
  // overwrite the list.
  search.accWs.answers[`${driver}.startDiscovery`] = new Error('offline')
  await search.startSearchTask(true)
  expect(search.isRunning()).toBe(false)
  expect(search.onFailed).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(1000)
  expect(search.listNode).not.toHaveBeenCalled()
})

test('what a closed dialog has still asked for does not reach the next one', async () => {
  const search = openSearch()
  search.network.push(node(5))
  search.listNode.mockImplementation(
    () => new Promise((resolve) => setTimeout(() => resolve({ peerNodeInfos: search.network }), 100)),
  )
  void search.startSearchTask(true)
  // The first poll goes out at 500 ms and is answered at 600 ms, so at 550 ms the request is still
  // under way when the search is disposed of.
  await vi.advanceTimersByTimeAsync(550)
  search.dispose()
  await vi.advanceTimersByTimeAsync(1000)
  expect(search.listed()).toBe('')
})
