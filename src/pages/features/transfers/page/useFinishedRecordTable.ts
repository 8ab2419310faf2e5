/*
 * Serves the store's finished transfers in growing slices, and fetches them from the cloud on
 * mount.
 */
import { useEffect, useState } from 'react'
import { transferRecordsStore, type TransferRow } from '@pages/files'
import { useTransferRecordSync } from '../records/cloudRecords'

const pageRows = 30

/** The finished transfers, a page at a time. */
export function useFinishedRecordTable() {
  const { records, selected } = transferRecordsStore((state) => ({
    records: state.transferRecords,
    selected: state.selectedFinishTransferRecords,
  }))
  // Set while rendering, so React renders again before anything is drawn. The new count never
  // exceeds the records, which ends the loop: 75 shown with 40 left gives 30.
  const [count, setCount] = useState(0)
  // Fewer records than before begin with their first page again.
  if (count > records.length || (count === 0 && records.length > 0)) setCount(Math.min(pageRows, records.length))

  const { fetchResource } = useTransferRecordSync()
  const [isFetching, setFetching] = useState(true)
  // A failed fetch resolves too, so loading ends either way.
  useEffect(() => void fetchResource().then(() => setFetching(false)), [fetchResource])

  return {
    rows: records.slice(0, count),
    selected,
    select: (rows: TransferRow[]) => transferRecordsStore.set({ selectedFinishTransferRecords: rows }),
    showMore: () => setCount((shown) => Math.min(shown + pageRows, records.length)),
    isLoading: isFetching && records.length === 0,
  }
}
