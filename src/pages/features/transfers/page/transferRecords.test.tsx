/*
 * Checks the upload side of the records from the tools and the dialog down to the store, with the
 * desktop channels and the gateway replaced by spies. The cases cover which tools are enabled,
 * where selected records are deleted, how pushed changes reach the rows, and what becomes of an
 * upload that the cloud doesn't take. The store is shared by the whole module, so each test has to
 * leave it empty for the next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { AccUploadClient, FileOpenClient } from '@pages/channels'
import { FileItemType, transferRecordsStore, TransferType } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { ToastManager } from '@pages/ui-kit'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import type { TransferListener } from '@shared/channels/transfers'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'
import { useUploadRecords } from '../records/useTransferRecords'
import { rowOfCloudRecord, rowOfLocalRecord } from '../records/transferRows'
import { useTransferRecordAutoSync } from '../sync/useTransferRecordAutoSync'
import { upload } from '../testing/testTransfers'
import { UploadBatchToolbar } from './BatchToolbar'
import { TransferRecordModal } from './TransferRecordModal'

/**
 * A finished upload as the cloud lists it. Its uid must go to the gateway, not to the desktop
 * channel.
 */
const cloudRow = rowOfCloudRecord({
  transferRecordUid: 'cloud',
  fileItemUid: 'item',
  fileName: 'cloud.txt',
  fileSize: '5',
  itemType: FileItemType.file,
  transferType: TransferType.upload,
})
/**
 * Undefined while no message is shown, so waiting for a text also waits for the toast to appear.
 */
const toast = () => document.querySelector('[role=status]')?.textContent?.trim()

/** Shows the tools for uploads that are all selected. */
function select(uploadRecords: TransferRecord[], transferRecords = [cloudRow]) {
  // Local rows are built by the same function as in the tables, so the tools see the statuses they
  // would see there.
  const rows = uploadRecords.map((record) => rowOfLocalRecord(record, TransferType.upload))
  transferRecordsStore.set({ uploadRecords, transferRecords, selectedUploadRecords: [...rows, ...transferRecords] })
  draw(<UploadBatchToolbar />)
}

beforeEach(() => {
  vi.spyOn(FileOpenClient, 'batchExistSync').mockResolvedValue([])
  vi.spyOn(GatewayClient, 'get').mockResolvedValue([])
  // Vitest runs a function returned from beforeEach after the test. The toast is removed as well,
  // or the next test could read the message of this one.
  return () => {
    vi.restoreAllMocks()
    ToastManager.destroy()
    transferRecordsStore.set({ uploadRecords: [], transferRecords: [] })
    transferRecordsStore.get().clear()
  }
})

// The finished cloud row is selected in each case. Stopped and failed uploads can be started,
// running and waiting ones stopped; a mix of both kinds leaves only deletion, and so does the
// cloud row alone.
for (const [states, enabled] of [
  [
    ['stop', 'error'],
    ['开始上传', '删除'],
  ],
  [
    ['ing', 'pending'],
    ['暂停上传', '删除'],
  ],
  [['ing', 'stop'], ['删除']],
  [[], ['删除']],
] as const) {
  test(`what can be done with uploads in ${states.join(' and ') || 'the cloud'}`, () => {
    select(states.map((state) => upload(state, { status: Status[state] })))
    // The mere presence of the attribute counts as disabled, whatever its value.
    const isEnabled = (tool: string) => !find(tool).hasAttribute('aria-disabled')
    expect(['开始上传', '暂停上传', '删除'].filter(isEnabled)).toEqual(enabled)
  })
}

// The cloud either deletes or fails. In the second case deleteRecords adds no message of its own,
// so the toast must still be the one shown by the failing request.
for (const [name, answer, told] of [
  ['all', async () => {}, '记录清除成功'],
  [
    'only those of this machine',
    async () => {
      // Plays the part of the gateway client, which tells the user of a failure before it throws.
      ToastManager.message({ msg: '网络异常' })
      throw new Error('offline')
    },
    '网络异常',
  ],
] as const) {
  test(`selected transfers are deleted where they are kept: ${name}`, async () => {
    const local = vi.spyOn(AccUploadClient, 'deleteRecord').mockResolvedValue()
    const cloud = vi.spyOn(GatewayClient, 'delete').mockImplementation(answer as () => Promise<never>)
    // A running upload beside the finished cloud row, so that one click has to reach both places.
    select([upload('a.txt', { status: Status.ing })])
    click('删除')
    await vi.waitFor(() => expect(toast()).toBe(told))
    // The selection is emptied even when the cloud failed and its record is still there.
    expect(transferRecordsStore.get().selectedUploadRecords).toEqual([])
    expect(local).toHaveBeenCalledWith(['a.txt'])
    // The path is the first argument, the body the second; the local uid must not be among those
    // sent.
    expect(cloud.mock.lastCall![1]).toEqual({ transferRecordUids: ['cloud'] })
  })
}

test('the records show how transfers go on', async () => {
  // Replaced by the listener that the code under test registers, so that the test can push changes
  // as the desktop process would.
  let tell: TransferListener = () => {}
  const records = [
    upload('a.txt', { status: Status.ing, transferSize: 1 }),
    upload('b.txt', { status: Status.pending }),
  ]
  const list = vi.spyOn(AccUploadClient, 'listRecords').mockResolvedValue(records)
  vi.spyOn(AccUploadClient, 'listFinishRecords').mockResolvedValue([])
  vi.spyOn(AccUploadClient, 'onUpdate').mockImplementation((listener) => {
    tell = listener
    return () => {}
  })
  function Page() {
    useTransferRecordAutoSync()
    return <TransferRecordModal onClose={() => {}} />
  }
  draw(<Page />)
  const rows = () => [...document.querySelectorAll('.ant-table-row')].map(({ textContent }) => textContent)
  // 1 of 5 bytes is 20%; after the push below, 4 of 5 is 80%.
  await vi.waitFor(() => expect(rows()).toEqual(['a.txt5.0 B20%', 'b.txt5.0 B等待中...']))
  tell('update', [upload('a.txt', { status: Status.ing, transferSize: 4 })])
  await vi.waitFor(() => expect(rows()[0]).toBe('a.txt5.0 B80%'))
  // Has to be set before the push: any change other than an update makes the store fetch the list
  // anew, and the row shown comes from that list, not from the records pushed.
  list.mockResolvedValue([upload('c.txt', { status: Status.error })])
  tell('delete', records)
  await vi.waitFor(() => expect(rows()).toEqual(['c.txt5.0 B上传失败']))
})

// An answer with an error code marks the upload as failed, while a lost connection leaves it
// waiting.
for (const [what, error, state] of [
  ['refuses', { code: '040299', message: '文件夹不存在' }, '上传失败'],
  ['does not answer', new Error('offline'), '等待中...'],
] as const) {
  test(`an upload stays in the list until it is deleted when the cloud ${what}`, async () => {
    // Stands for what the desktop process keeps. The listings read it at each call, so they are
    // empty once deleteRecord has run.
    let kept = [upload('a.txt')]
    const list = vi.spyOn(AccUploadClient, 'listRecords').mockImplementation(async () => kept)
    vi.spyOn(AccUploadClient, 'listFinishRecords').mockImplementation(async () => kept)
    vi.spyOn(AccUploadClient, 'deleteRecord').mockImplementation(async () => void (kept = []))
    vi.spyOn(AccUploadClient, 'onUpdate').mockReturnValue(() => {})
    vi.spyOn(GatewayClient, 'post').mockRejectedValue(error)
    // Can be called outside a component, since this hook only returns an object made with the
    // module.
    const { fetchResources, syncToCloud } = useUploadRecords()
    await fetchResources()
    await expect(syncToCloud()).rejects.toBe(error)

    draw(<TransferRecordModal onClose={() => {}} />)
    const rows = () => [...document.querySelectorAll('.ant-table-row')].map(({ textContent }) => textContent)
    // The first listing was asked for above, the second by the table when it mounts. Waiting for
    // it shows that the status set by the sync survives a fresh list.
    await vi.waitFor(() => expect(list).toHaveBeenCalledTimes(2))
    await vi.waitFor(() => expect(rows()).toEqual([`a.txt5.0 B${state}`]))
    // No change is ever pushed in this test, so the row can go only because the list is fetched
    // again after the deletion.
    click(document.querySelector('[aria-label=删除]')!)
    await vi.waitFor(() => expect(rows()).toEqual([]))
  })
}
