import { FileOpenClient } from '@pages/channels'
import { type CloudTransferRecord, transferRecordsStore, type TransferRow } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { rowOfCloudRecord } from './transferRows'

const path = '/quendal-gateway/teaching/file/transfer/v1/transfer/record'

export const getTransferRecords = () => GatewayClient.get<CloudTransferRecord[]>(path, null, { expects: 'list' })

/** Keeps finished transfers in the cloud. */
export const postTransferRecords = (itemReqs: Partial<CloudTransferRecord>[]) => GatewayClient.post(path, { itemReqs })

let lastFetch = 0

/** Has the store show the finished transfers as the cloud has them now. */
export async function fetchResource() {
  const fetch = ++lastFetch
  let records: CloudTransferRecord[]
  try {
    records = await getTransferRecords()
  } catch {
    return // The client has told the teacher; what was shown stays.
  }
  const rows = (await withoutLostFiles(records)).map(rowOfCloudRecord)
  if (fetch === lastFetch) transferRecordsStore.set({ transferRecords: rows })
}

/** A file that is no longer on this machine has no path. */
async function withoutLostFiles(records: CloudTransferRecord[]) {
  try {
    const exist = await FileOpenClient.batchExistSync(records.map(({ localPath = '' }) => localPath))
    return records.map((record, index) => (exist[index] ? record : { ...record, localPath: '' }))
  } catch {
    return records // Whoever opens a lost file is told then.
  }
}

/** False: they are still there, and the teacher knows. */
export async function deleteFinishTransferRecord(rows: TransferRow[]) {
  if (rows.length === 0) return true
  try {
    await GatewayClient.delete(path, { transferRecordUids: rows.map(({ transferRecordUid }) => transferRecordUid) })
    return true
  } catch {
    return false
  }
}

const actions = { fetchResource, deleteFinishTransferRecord }

/** The finished transfers, which the cloud keeps. */
export const useTransferRecordSync = () => actions
