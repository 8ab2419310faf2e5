import { transferRecordsStore, type TransferRow } from '@pages/files'
import { showMessage } from '@pages/ui-kit'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'
import { deleteFinishTransferRecord, fetchResource } from './cloudRecords'
import type { TransferDirection } from './directions'
import { isFinished, isUnsynced, localUidsOf } from './transferRows'

/** What can be done with the transfers of one direction. */
export function createRecordActions({ records, selection, groups, channel, ...direction }: TransferDirection) {
  /** Has the store show the transfers of this machine as they are now. */
  async function fetchResources() {
    try {
      const listed = await channel.listRecords(groups)
      transferRecordsStore.set({ [records]: keepUnsynced(listed) })
    } catch {
      // What was shown stays; the next change of a transfer asks again.
    }
  }

  /** For the desktop process they have finished. */
  function keepUnsynced(listed: TransferRecord[]): TransferRecord[] {
    const shown = transferRecordsStore.get()[records]
    const unsynced = new Map(shown.filter(isUnsynced).map(({ recordUid, status }) => [recordUid, status]))
    return listed.map((record) => {
      const status = unsynced.get(record.recordUid)
      return record.status === Status.finish && status ? { ...record, status } : record
    })
  }

  function update(changed: TransferRecord[]) {
    const byUid = new Map(changed.map((record) => [record.recordUid, record]))
    const shown = transferRecordsStore.get()[records]
    if (!shown.some(({ recordUid }) => byUid.has(recordUid))) return
    transferRecordsStore.set({ [records]: shown.map((record) => byUid.get(record.recordUid) ?? record) })
  }

  async function start(rows: TransferRow[]) {
    await direction.start(localUidsOf(rows)).catch(() => showMessage({ msg: '开始失败', type: 'error' }))
  }

  async function stop(rows: TransferRow[]) {
    await direction.stop(localUidsOf(rows)).catch(() => showMessage({ msg: '暂停失败', type: 'error' }))
  }

  return {
    fetchResources,
    start,
    stop,

    /** Keeps the store current, and hands on what has changed. */
    listenUpdate: (callback: (changed: TransferRecord[]) => void) =>
      channel.onUpdate((change, changed) => {
        if (change === 'update') update(changed)
        else void fetchResources()
        callback(changed)
      }),

    /** Goes on with a transfer that rests; lets one rest that runs. */
    async clickNextOpr(row: TransferRow) {
      const { status } = row.localTransfer
      if (status === Status.error || status === Status.stop) await start([row])
      else if (status === Status.ing || status === Status.pending) await stop([row])
    },

    async deleteRecords(rows: TransferRow[]) {
      try {
        await channel.deleteRecord(localUidsOf(rows.filter((row) => !isFinished(row))))
      } catch {
        return void showMessage({ msg: '记录清除失败', type: 'error' })
      }
      // The desktop process tells of no deletion of what has finished there.
      if (rows.some(({ localTransfer }) => isUnsynced(localTransfer))) void fetchResources()
      const isDeleted = await deleteFinishTransferRecord(rows.filter(isFinished))
      void fetchResource()
      if (isDeleted) showMessage({ msg: '记录清除成功', type: 'success' })
      transferRecordsStore.set({ [selection]: [] })
    },
  }
}
