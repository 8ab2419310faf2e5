import { memoize } from 'lodash-es'
import { useEffect, useMemo } from 'react'
import { transferRecordsStore, type TransferRow } from '@pages/files'
import { FileTransferStatus } from '@shared/transfer-record'
import { downloadDirection, type TransferDirection, uploadDirection } from './directions'
import { rowOfLocalRecord } from './transferRows'
import { useDownloadRecords, useUploadRecords } from './useTransferRecords'

const rowOf = memoize(rowOfLocalRecord)
// Rows of records that stay as they are needn't be drawn again.
rowOf.cache = new WeakMap()

/** The transfers of one direction: those of this machine that go on, then the finished ones of the cloud. */
export function useTransferRows({ records, selection, type }: TransferDirection) {
  const { local, cloud, ticked } = transferRecordsStore((state) => ({
    local: state[records],
    cloud: state.transferRecords,
    ticked: state[selection],
  }))
  const rows = useMemo(
    () => [
      ...local.filter(({ status }) => status !== FileTransferStatus.finish).map((record) => rowOf(record, type)),
      ...cloud.filter(({ transferType }) => transferType === type),
    ],
    [local, cloud, type],
  )
  const selected = useMemo(() => {
    // Ticked rows change while they are transferred, and leave the list when they have finished.
    const uids = new Set(ticked.map(({ transferRecordUid }) => transferRecordUid))
    return rows.filter(({ transferRecordUid }) => uids.has(transferRecordUid))
  }, [rows, ticked])
  return { rows, selected }
}

function useRecordTable(direction: TransferDirection, fetchResources: () => Promise<void>) {
  const { rows, selected } = useTransferRows(direction)
  useEffect(() => void fetchResources(), [fetchResources])
  return {
    selectedResources: selected,
    resourceTableProps: {
      dataSource: rows,
      rowSelection: {
        selectedRowKeys: selected.map(({ transferRecordUid }) => transferRecordUid),
        onChange: (_: unknown, ticked: TransferRow[]) => transferRecordsStore.set({ [direction.selection]: ticked }),
      },
    },
  }
}

export const useUploadRecordTable = () => useRecordTable(uploadDirection, useUploadRecords().fetchResources)
export const useDownloadRecordTable = () => useRecordTable(downloadDirection, useDownloadRecords().fetchResources)
