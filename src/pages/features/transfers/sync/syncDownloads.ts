import { AccDownloadClient, LoggerClient } from '@pages/channels'
import { RootDirType, TransferType } from '@pages/files'
import { fetchResource, getTransferRecords, postTransferRecords } from '../records/cloudRecords'
import { describeTransfer } from '../records/transferRows'

/** Others, such as exam papers, are forgotten by those who start them. */
const keptGroups: (string | undefined)[] = [RootDirType.work, RootDirType.myfile, '', undefined]

/** False after a start or a failure: the cloud may have noted downloads without this machine knowing. */
let isInStep = false

/** Notes finished downloads in the cloud. */
export async function syncDownloads() {
  const finished = (await AccDownloadClient.listFinishRecords()).filter(({ groupId }) => keptGroups.includes(groupId))
  if (finished.length === 0) return
  LoggerClient.info('[fileTransfer]: downloadRecords syncToCloud', finished.length)
  const noted = isInStep ? [] : await getTransferRecords()
  isInStep = false
  const unnoted = finished.filter(
    ({ uid, path }) => !noted.some(({ fileItemUid, localPath }) => fileItemUid === uid && localPath === path),
  )
  if (unnoted.length > 0) {
    await postTransferRecords(
      unnoted.map((record) => ({
        ...describeTransfer(record),
        transferType: TransferType.download,
        localPath: record.path,
        fileItemUid: record.uid,
      })),
    )
  }
  await AccDownloadClient.deleteRecord(finished.map(({ recordUid }) => recordUid))
  isInStep = true
  void fetchResource()
}
