import { AccDownloadClient, LoggerClient } from '@pages/channels'
import { RootDirType, TransferType } from '@pages/features/cloud-files'
import { fetchResource, postTransferRecords } from '../records/cloudRecords'
import { describeTransfer } from '../records/transferRows'

/** Others, such as exam papers, are forgotten by those who start them. */
const keptGroups: (string | undefined)[] = [RootDirType.work, RootDirType.myfile, '', undefined]

/** Notes finished downloads in the cloud. */
export async function syncDownloads() {
  const finished = (await AccDownloadClient.listFinishRecords()).filter(({ groupId }) => keptGroups.includes(groupId))
  if (finished.length === 0) return
  LoggerClient.info('[fileTransfer]: downloadRecords syncToCloud', finished.length)
  await postTransferRecords(
    finished.map((record) => ({
      ...describeTransfer(record),
      transferType: TransferType.download,
      localPath: record.path,
      fileItemUid: record.uid,
    })),
  )
  await AccDownloadClient.deleteRecord(finished.map(({ recordUid }) => recordUid))
  void fetchResource()
}
