import { useMemo } from 'react'
import { AccUploadClient, FileOpenClient, LoggerClient, YkrClient } from '@pages/channels'
import type { TeachingDevice } from '@pages/classroom'
import { confirmAction, splitFolders } from '@pages/features/cloud-files'
import { onceClassEnds, useFileDialogId } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { Confirm, showMessage } from '@pages/ui-kit'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'
import { distributePaths } from './distributePaths'
import { distributedFolders, distributionStore, withdrawnUids } from './distributionStore'
import { toDistributionResource } from './toDistributionResource'

/** Tells whether the message could be sent. */
async function tellStudents(method: string, devices: TeachingDevice[], params: object): Promise<boolean> {
  const uids = devices.map(({ teachingDeviceUid }) => teachingDeviceUid)
  try {
    await YkrClient.forwardToStudent(`student.fileDistribution.${method}`, uids, params)
    return true
  } catch (error) {
    LoggerClient.error('fileDistribution', method, error)
    return false
  }
}

const choose = (kind: 'openFile' | 'openDirectory', dialogId: string) =>
  FileOpenClient.showOpenDialog({
    title: '下发资料',
    properties: [kind, 'multiSelections'],
    buttonLabel: '选择',
    dialogId,
  })

const dragUploadFiles = (dropped: File[]) => distributePaths(...splitFolders(dropped))

const retryUpload = ({ recordUid }: TransferRecord) =>
  AccUploadClient.startUpload([recordUid]).catch(() => showMessage({ msg: '重试失败' }))

function deleteFile({ recordUid, name }: TransferRecord) {
  const question = confirmAction({ title: `确认删除${name}`, content: '删除后无法恢复' }, async () => {
    const { resources } = distributionStore.get()
    withdrawnUids.add(recordUid)
    distributionStore.set({ resources: resources.filter((record) => record.recordUid !== recordUid) })
    void tellStudents('delete', GlobalStore.get().getOnlineDevices(), { resourceUids: [], resourceNames: [name] })
    try {
      await AccUploadClient.deleteRecord([recordUid])
    } catch (error) {
      // It comes back into the list, and to the students.
      withdrawnUids.delete(recordUid)
      throw error
    }
  })
  onceClassEnds(question.destroy)
}

/** Students fetch what they are told of. */
async function announce(finished: TransferRecord[], devices: TeachingDevice[]) {
  if (await tellStudents('receiveNewResource', devices, { resources: finished.map(toDistributionResource) })) return
  const records = finished.filter(isStillWanted)
  if (records.length === 0) return
  const retry = () => void announce(records, devices)
  const question = Confirm.warn({
    title: '学生设备未收到文件',
    content: `${records.map(({ name }) => name).join('、')}已准备好，但未能通知学生设备`,
    okText: '重 试',
    cancelText: '取 消',
    onOk: retry,
  })
  onceClassEnds(question.destroy)
}

const isStillWanted = ({ recordUid }: TransferRecord) => !withdrawnUids.has(recordUid)
const isFinished = ({ status }: TransferRecord) => status === FileTransferStatus.finish

/** Hands files out to the selected devices, or to all when none is selected. */
export function useFileDistribution(selected: TeachingDevice[]) {
  const dialogId = useFileDialogId()
  return useMemo(() => {
    async function distributeFile() {
      const paths = await choose('openFile', dialogId)
      if (paths.length) await distributePaths([], paths)
    }

    async function distributeDir() {
      const paths = await choose('openDirectory', dialogId)
      if (paths.length) await distributePaths(paths, [])
    }

    /** Announces what has just been transferred, and shows the records as they are now. */
    function syncToStudent(listed: TransferRecord[]) {
      const records = listed.filter(isStillWanted)
      const known = new Set(
        distributionStore
          .get()
          .resources.filter(isFinished)
          .map(({ recordUid }) => recordUid),
      )
      const finished = records.filter((record) => isFinished(record) && !known.has(record.recordUid))
      if (finished.length) {
        const targets = selected.length ? selected : GlobalStore.get().getOnlineDevices()
        void announce(finished, targets)
      }
      distributionStore.set({
        resources: records.map((record) => ({
          ...record,
          name: distributedFolders.get(record.taskUid)?.name ?? record.name,
        })),
      })
    }
    return { distributeFile, distributeDir, dragUploadFiles, retryUpload, deleteFile, syncToStudent }
  }, [selected, dialogId])
}
