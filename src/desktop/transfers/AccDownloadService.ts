import type { Served } from '@shared/channels/channelContract'
import {
  accDownloadChannel,
  type AccDownloadCommands,
  type DownloadDirRequest,
  type DownloadFileRequest,
} from '@shared/channels/transfers'
import type { Logger } from '@shared/logger'
import { createDecorator } from '@shared/registry'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'
import type { Shell } from '@shell/types'
import { resolve, sep } from 'node:path'
import { serveChannel } from '../channels'
import { injectLogger } from '../logging'
import { injectShell } from '../startup/desktopShell'
import { DownloadRecordHelper } from './records/DownloadRecordHelper'
import { generateDownloadPath } from './records/recordFiles'
import { injectAccServer } from './storage-driver/AccServer'
import { AccDownloadHelper, type Driver } from './storage-driver/transferHelpers'
import { targetPath } from './targetPath'
import { isUnfinished, taskIdsOf, TransferService, uidsOf } from './TransferService'

/** Downloads from the cloud and from peers on the network. */
@injectAccServer
@injectShell
@injectLogger
export class AccDownloadService
  extends TransferService<DownloadRecordHelper, AccDownloadHelper>
  implements Served<AccDownloadCommands>
{
  constructor(
    server: Driver,
    private readonly shell: Pick<Shell, 'app'>,
    logger: Pick<Logger, 'error'>,
  ) {
    const path = generateDownloadPath(shell.app.path('userData'))
    super(new DownloadRecordHelper(path, logger), new AccDownloadHelper(server))
    serveChannel(accDownloadChannel, this)
  }

  /** A silent download keeps no record, so nobody hears of its progress. */
  async downloadFile(request: DownloadFileRequest, silent = false) {
    const { taskUid, transferUid, name, totalSize, fileCid, fileUrl, uid, groupId } = request
    const path = targetPath(request.filePath.join(sep), [...request.filePath, name])
    const progress = { totalSize, transferSize: 0, status: Status.pending }
    const record: TransferRecord = {
      taskUid,
      recordUid: taskUid,
      name,
      dir: false,
      groupId,
      uid,
      path,
      startTime: Date.now(),
      files: [{ transferUid, fileName: name, filePath: path, fileCid, fileUrl, ...progress }],
      ...progress,
    }
    if (silent) return this.request(record)
    this.records.pushRecord(record)
    this.emit('add', [record])
    await this.markFailure([taskUid], this.request(record))
  }

  async downloadDir({ taskUid, name, groupId, uid, dirPath, files }: DownloadDirRequest) {
    const [chosenFolder] = dirPath
    const record: TransferRecord = {
      taskUid,
      recordUid: taskUid,
      name,
      dir: true,
      groupId,
      uid,
      path: dirPath.length > 1 ? targetPath(chosenFolder, dirPath) : resolve(chosenFolder),
      startTime: Date.now(),
      totalSize: files.reduce((sum, file) => sum + file.totalSize, 0),
      transferSize: 0,
      status: Status.pending,
      files: files.map(({ transferId, fileName, realPath, fileCid, fileUrl, totalSize }) => ({
        transferUid: transferId,
        fileName,
        filePath: targetPath(chosenFolder, [...realPath, fileName]),
        fileCid,
        fileUrl,
        totalSize,
        transferSize: 0,
        status: Status.pending,
      })),
    }
    this.records.pushRecord(record)
    await this.markFailure([taskUid], this.request(record))
    // Pages fetch the list again; the record itself may have changed by now.
    this.emit('add', [])
  }

  async startDownload(recordUids: string[]) {
    for (const record of this.changeStatus(recordUids, Status.pending)) {
      // The record tells of a failure.
      this.markFailure([record.recordUid], this.request(record)).catch(() => {})
    }
  }

  async stopDownload(recordUids: string[]) {
    const stopped = this.changeStatus(recordUids, Status.stop)
    if (stopped.length > 0) await this.driver.stopByTaskUid({ taskIds: uidsOf(stopped) })
  }

  async deleteRecord(recordUids: string[]) {
    const unfinished = this.records.deleteRecords(recordUids).filter(isUnfinished)
    if (unfinished.length === 0) return
    this.emit('delete', unfinished)
    await this.driver.delete({ taskIds: taskIdsOf(unfinished) })
  }

  /** Where the files of students go. */
  getYkrStudentFileStorePath() {
    return this.shell.app.path('desktop')
  }

  private request({ taskUid: taskId, files }: TransferRecord) {
    return this.driver.download({
      taskId,
      files: files.map(({ filePath, fileCid, fileUrl = '', transferUid }) => ({
        filePath,
        cid: fileCid,
        downloadUrl: fileUrl,
        taskId,
        transferId: transferUid,
      })),
    })
  }
}

export const injectAccDownloadService = createDecorator(AccDownloadService)
