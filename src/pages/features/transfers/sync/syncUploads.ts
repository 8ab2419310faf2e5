import { groupBy } from 'lodash-es'
import { AccUploadClient } from '@pages/channels'
import { notifyUpdate } from '@pages/features/cloud-files'
import { RootDirType, transferRecordsStore, uploadSuccessEvents } from '@pages/files'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'
import { fetchResource } from '../records/cloudRecords'
import { uploadDirection } from '../records/directions'
import { classUidOf } from './nestedUpload'
import { registerFinishedUploads } from './registerFinishedUploads'

/** Brings finished uploads into the cloud's folders. Those of a batch that fails stay for the next time. */
export async function syncUploads() {
  const finished = await AccUploadClient.listFinishRecords(uploadDirection.groups)
  mark(finished, FileTransferStatus.valid)
  const failures: unknown[] = []
  // A folder that takes nothing in holds up no other.
  for (const batch of batchesOf(finished)) {
    try {
      await syncBatch(batch)
    } catch (error) {
      failures.push(error)
      // A refusal is the gateway's reply itself.
      if (!(error instanceof Error)) mark(batch, FileTransferStatus.syncError)
    }
  }
  if (failures.length > 0) throw failures[0]
}

/** The cloud takes files into one folder, and for one class, at a time. */
const batchesOf = (records: TransferRecord[]) =>
  Object.values(groupBy(records, (record) => [record.parentUid, record.groupId, classUidOf(record)].join()))

async function syncBatch(batch: TransferRecord[]) {
  await registerFinishedUploads(batch)
  await AccUploadClient.deleteRecord(batch.map(({ recordUid }) => recordUid))
  countFinished(batch)
  if (batch[0].groupId === RootDirType.classes) void notifyUpdate()
  void fetchResource()
  uploadSuccessEvents.emit('uploadSuccess', undefined)
}

const uidsOf = (batch: TransferRecord[]) => new Set(batch.map(({ recordUid }) => recordUid))

/**
 * Finished uploads leave the list once the cloud's folders have them. Until then they wait there, also when there was no
 * answer, as the next attempt may bring them in. What the cloud has refused stays so, and the teacher can delete it.
 */
function mark(uploads: TransferRecord[], status: FileTransferStatus) {
  const marked = uidsOf(uploads)
  transferRecordsStore.set((state) => {
    for (const record of state.uploadRecords) {
      if (marked.has(record.recordUid) && record.status !== FileTransferStatus.syncError) record.status = status
    }
  })
}

function countFinished(batch: TransferRecord[]) {
  const classUid = classUidOf(batch[0])
  const finished = uidsOf(batch)
  transferRecordsStore.set((state) => {
    state.uploadRecords = state.uploadRecords.filter(({ recordUid }) => !finished.has(recordUid))
    state.uploadFinishSta += batch.length
    if (!classUid) return
    state.uploadFinishStaWithClasses[classUid] = (state.uploadFinishStaWithClasses[classUid] ?? 0) + batch.length
  })
}
