/*
 * Runs one search at a time: it asks the driver to probe a range, then polls the node list and
 * writes what it finds to the given store. startSearchTask begins it. It ends a second after the
 * driver reports that probing is over, after 20 seconds, or when stopSearchTask is called. Each
 * search has its own task object, and code that resumes after an await looks at that object to
 * learn whether its search has ended meanwhile. dispose must be called when the owner goes away.
 */
import type { NetInfo, WakeUpDevice } from '@pages/classroom'
import type { LinkCommands } from '@shared/channels/rpcLink'
import type { AccNodeCommands, PeerNode } from '@shared/channels/transfers'
import type { IpRange } from '@shared/exposed'
import { uuid } from '@shared/registry'
import type { StoreApi } from '@pages/stores'

const driver = 'acc.storageDriver.mgmtService'
const pollGapMs = 500
const longestSearchMs = 20_000
/** Devices that were found last still register themselves. */
const afterLastProbeMs = 1000

interface FoundDevices {
  ipRangeSearchParams: IpRange | []
  deviceList: WakeUpDevice[]
  selectedDeviceList: WakeUpDevice[]
}

interface DeviceSearchTools {
  store: Pick<StoreApi<FoundDevices>, 'get' | 'set'>
  accWs: Pick<LinkCommands, 'call' | 'on'>
  accNode: Pick<AccNodeCommands, 'listNode'>
  onRunningChange(isRunning: boolean): void
  /** The search couldn't begin. */
  onFailed(): void
}

/**
 * One run of the search. Once isEnd is true it stays true, as the next run gets a new object.
 */
interface SearchTask {
  isEnd: boolean
  /** Every device that is found gets ticked. */
  autoSelect: boolean
  timer?: ReturnType<typeof setTimeout>
}

/** Has the storage driver probe a range of addresses and lists the student devices that answer. */
export function createDeviceSearch({ store, accWs, accNode, onRunningChange, onFailed }: DeviceSearchTools) {
  // Starts out as ended, so that the first startSearchTask gets past its check.
  let task: SearchTask = { isEnd: true, autoSelect: false }
  let noticeTimer: ReturnType<typeof setTimeout> | undefined
  let isDisposed = false

  // A further notice within the second starts that second anew.
  const stopListening = accWs.on('Message', (message) => {
    if (message?.method !== `${driver}.noticeIpDetectEnd`) return
    clearTimeout(noticeTimer)
    noticeTimer = setTimeout(stopSearchTask, afterLastProbeMs)
  })

  // Also serves when no search runs: the timer may be unset, and ending an ended task changes
  // nothing in it.
  function stopSearchTask() {
    // The driver ends by itself too.
    accWs.call(`${driver}.stopDiscovery`, null).catch(() => {})
    clearTimeout(task.timer)
    task.isEnd = true
    onRunningChange(false)
  }

  async function startSearchTask(autoSelect: boolean) {
    const range = store.get().ipRangeSearchParams
    // Nothing is searched before a range is chosen, and a call during a running search is ignored.
    // The length check also tells TypeScript that the four addresses exist.
    if (range.length === 0 || !task.isEnd) return
    const [ipRangeStart, ipRangeEnd, priorityIp, priorityNetMask] = range
    // Kept in a constant, because `task` may already be a later search when the awaits below
    // return.
    const started: SearchTask = { isEnd: false, autoSelect }
    task = started
    onRunningChange(true)
    try {
      const search = { ipRangeStart, ipRangeEnd, priorityIp, priorityNetMask, realConn: false }
      await accWs.call(`${driver}.startDiscovery`, search)
    } catch {
      // The search was stopped while the driver was still answering, so its failure is no longer
      // reported.
      if (started.isEnd) return
      stopSearchTask()
      onFailed()
      return
    }
    // Without this check a search stopped during the call above would still start its timer and
    // its polls.
    if (started.isEnd) return
    started.timer = setTimeout(stopSearchTask, longestSearchMs)
    void pollUntilEnd(started, ipRangeStart, ipRangeEnd)
  }

  async function pollUntilEnd(running: SearchTask, ipRangeStart: string, ipRangeEnd: string) {
    for (;;) {
      // Waits before asking, so the first list comes 500 ms after the driver has accepted the
      // search, and the next request goes out 500 ms after the last answer.
      await new Promise((resolve) => setTimeout(resolve, pollGapMs))
      if (running.isEnd) return
      const metaData = { rule: 0, appCode: 'dravo-ykr-student' } as const
      const { peerNodeInfos = [] } = await accNode
        .listNode({ taskId: uuid(), ipRangeStart, ipRangeEnd, metaData })
        .catch(() => ({ peerNodeInfos: [] }))
      // Tests for disposal and not for isEnd: an answer still under way when the search ends is
      // shown, but one that outlives the dialog must not reach the store it shares with the next
      // dialog.
      if (isDisposed) return
      showFound(peerNodeInfos.map(describeDevice), running.autoSelect)
    }
  }

  // Replaces the whole list with each poll. Ticks are compared by uid, as every poll builds new
  // device objects.
  function showFound(deviceList: WakeUpDevice[], autoSelect: boolean) {
    const found = new Set(deviceList.map(({ deviceUid }) => deviceUid))
    const stillFound = store.get().selectedDeviceList.filter(({ deviceUid }) => found.has(deviceUid))
    store.set({ deviceList, selectedDeviceList: autoSelect ? deviceList : stillFound })
  }

  return {
    startSearchTask,
    stopSearchTask,
    dispose() {
      isDisposed = true
      stopListening()
      clearTimeout(noticeTimer)
      stopSearchTask()
    },
  }
}

type NodeInterface = { localIp: string; macAddr: string; netMask: string; etherName: string }

const describeInterface = ({ localIp, macAddr, netMask, etherName }: NodeInterface): NetInfo => ({
  ipAddress: localIp,
  mac: macAddr,
  netMask,
  model: etherName,
})

/**
 * The MAC address serves as uid, so a device keeps its tick when its IP address changes. An empty
 * hostname falls back to the address just as a missing one does.
 */
function describeDevice(node: PeerNode): WakeUpDevice {
  const { connInterfaceInfo, appMetaData } = node
  const { macAddr: mac, localIp: ipAddress } = connInterfaceInfo
  const deviceName = appMetaData.hostname || ipAddress
  const interfaces = (node.allInterfaceInfo ?? []) as NodeInterface[]
  return {
    deviceUid: mac,
    clientId: mac,
    mac,
    ipAddress,
    deviceName,
    osName: deviceName,
    code: '',
    netInfos: interfaces.map(describeInterface),
  }
}
