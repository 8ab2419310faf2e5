import { uniqBy, xor } from 'lodash-es'
import { useCallback, useEffect, useRef, useState } from 'react'
import { CallStatus } from '@pages/classroom'
import { MervikClient, WsClient } from '@pages/channels'
import {
  DeviceControlService,
  DeviceControlStore,
  markAllowed,
  type ProcessInfo,
  toProcessInfo,
} from '@pages/stores/device-control'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { parseProcesses } from '@shared/studentApplications'
import { confirmSaved, onlineDevices } from '../controlViews'

interface Choice {
  /** The applications to choose from. Those allowed when the list came stand first, and nothing moves after that. */
  listed: ProcessInfo[]
  /** Keys of the allowed applications, newest first. */
  selection: string[]
  /** The teacher has chosen anew, and not only the list lost what no device has. */
  isChanged: boolean
}

function savedChoice(): Choice {
  const { processInfoList, getFullProcessList, appWhiteKeyList } = DeviceControlStore.get()
  return { listed: processInfoList ? getFullProcessList() : [], selection: appWhiteKeyList, isChanged: false }
}

/** What students may run, as the teacher chooses it from the applications of a student device. */
export function useApplicationList() {
  const [{ listed, selection, isChanged }, setChoice] = useState(savedChoice)
  const fetched = useRef<ProcessInfo[]>(undefined)
  const running = useRef<Promise<unknown>>(undefined)
  const [isLoading, setLoading] = useState(true)
  const added = DeviceControlStore(({ localProcessInfoList }) => localProcessInfoList)
  const select = (change: (selection: string[]) => string[]) =>
    setChoice((current) => ({ ...current, selection: change(current.selection), isChanged: true }))

  const takeList = (list: ProcessInfo[]) => {
    fetched.current = list
    setChoice((current) => {
      const all = [...list, ...DeviceControlStore.get().localProcessInfoList]
      const isListed = (key: string) => all.some((info) => info.key === key)
      return {
        ...current,
        listed: markAllowed(all, current.selection),
        selection: current.selection.filter(isListed),
      }
    })
  }
  const sync = useCallback(() => {
    running.current ??= fetchProcesses()
      .then((list) => list && takeList(list))
      .finally(() => {
        running.current = undefined
        setLoading(false)
      })
  }, [])
  useEffect(sync, [sync])

  function save() {
    DeviceControlStore.set({
      appWhiteKeyList: selection,
      ...(fetched.current && { processInfoList: fetched.current }),
    })
    if (GlobalStore.get().isTeaching()) {
      const all = DeviceControlStore.get().getFullProcessList()
      DeviceControlService.sendProcessListForDevices(onlineDevices()).catch(() => {}) // They get it when they next start.
      MervikClient.push('application_whitelist', { app_name: all.map(({ appName }) => appName).join('，') })
    }
    confirmSaved()
  }

  return {
    shown: uniqBy([...listed, ...added], 'key'),
    isLoading,
    selection,
    isChanged: isChanged && xor(selection, DeviceControlStore.get().appWhiteKeyList).length > 0,
    sync,
    save,
    toggle: (key: string, isAllowed: boolean) =>
      select((keys) => (isAllowed ? [key, ...keys] : keys.filter((one) => one !== key))),
    clear: () => select(() => []),
  }
}

/** Of the first device online. Nothing when it can't be asked, or refuses. */
async function fetchProcesses(): Promise<ProcessInfo[] | undefined> {
  const [device] = onlineDevices()
  if (!device) return void showMessage({ msg: '请确保至少有一台学生机在线' })
  try {
    const { teachingDeviceUid } = device
    const reply = await WsClient.call('teacher.devctrl.getStudentProcessList', { teachingDeviceUid })
    if (reply.status !== CallStatus.success) throw new Error(`The device refuses with ${reply.status}.`)
    const reports = parseProcesses(reply.processList)
    showMessage({ msg: '同步最新数据成功', type: 'success' })
    return reports.map((report) => toProcessInfo(report, reports))
  } catch {
    showMessage({ msg: '同步失败', type: 'error' })
  }
}
