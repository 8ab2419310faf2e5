/*
 * Connects a device search to the dialog's store and to React. Found devices and ticks pass
 * through localRoomDialogStore, so the table redraws with each poll, while the running state is
 * kept in the component.
 */
import { useEffect, useState } from 'react'
import type { WakeUpDevice } from '@pages/classroom'
import { AccNodeClient, AccWsClient } from '@pages/channels'
import { showMessage } from '@pages/ui-kit'
import { createDeviceSearch } from './createDeviceSearch'
import { localRoomDialogStore } from './localRoomDialogStore'

/** The student devices of this computer's network, as a table shows and ticks them. */
export function useLocalDeviceSearch() {
  const deviceList = localRoomDialogStore((dialog) => dialog.deviceList)
  const selectedDeviceList = localRoomDialogStore((dialog) => dialog.selectedDeviceList)
  const [taskRunning, setTaskRunning] = useState(false)
  const [isTickedByHand, setTickedByHand] = useState(false)
  // Created once per mount, so startSearchTask stays the same function and effects that depend on
  // it don't run again with each render.
  const [search] = useState(() =>
    createDeviceSearch({
      store: localRoomDialogStore,
      accWs: AccWsClient,
      accNode: AccNodeClient,
      onRunningChange: setTaskRunning,
      onFailed: () => void showMessage({ msg: '搜索失败，请稍后重试', type: 'error' }),
    }),
  )
  // Hands dispose to React as the cleanup, so it runs on unmount and not now.
  useEffect(() => search.dispose, [search])

  return {
    resourceTableProps: {
      dataSource: deviceList,
      rowSelection: {
        selectedRowKeys: selectedDeviceList.map(({ deviceUid }) => deviceUid),
        // Called for clicks in the table only. The search writes its ticks straight to the store
        // and so leaves isTickedByHand false.
        onChange(_keys: unknown, ticked: WakeUpDevice[]) {
          setTickedByHand(true)
          localRoomDialogStore.set({ selectedDeviceList: ticked })
        },
      },
    },
    selectedResources: selectedDeviceList,
    /** A search ticks devices, too. */
    isTickedByHand,
    taskRunning,
    startSearchTask: search.startSearchTask,
    stopSearchTask: search.stopSearchTask,
  }
}
