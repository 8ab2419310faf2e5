/*
 * Keeps a list of file transfers that clients can read, add to in batches and delete from by uid.
 */
import { randomUUID } from 'node:crypto'
import type { Routes } from '../../frame/routes'

export interface TransferRecords {
  transfers: { transferRecordUid: string; [field: string]: unknown }[]
}

/** Finished transfers, newest first. */
export const transferRecordRoutes = (records: TransferRecords): Routes => ({
  'GET /teaching/file/transfer/v1/transfer/record': () => records.transfers,
  'POST /teaching/file/transfer/v1/transfer/record': ({ body }) => {
    // The uid comes after the spread, so it replaces one that the item may bring along.
    const added = body.itemReqs.map((item: object) => ({ ...item, transferRecordUid: randomUUID() }))
    // A batch goes in front but keeps its own order.
    records.transfers = [...added, ...records.transfers]
  },
  'DELETE /teaching/file/transfer/v1/transfer/record': ({ body }) => {
    records.transfers = records.transfers.filter((one) => !body.transferRecordUids.includes(one.transferRecordUid))
  },
})
