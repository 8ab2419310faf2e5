import type { Served } from '@shared/channels/channelContract'
import {
  accUploadChannel,
  type AccUploadCommands,
  type UploadDirRequest,
  type UploadFilesRequest,
} from '@shared/channels/transfers'
import type { Logger } from '@shared/logger'
import { createDecorator } from '@shared/registry'
import { FileTransferStatus as Status, type TransferRecord, type TransferRecordFile } from '@shared/transfer-record'
import type { Shell } from '@shell/types'
import { nanoid } from 'nanoid'
import { existsSync } from 'node:fs'
import { readdir, rm } from 'node:fs/promises'
import { basename, dirname, join, parse } from 'node:path'
import { serveChannel } from '../channels'
import { injectLogger } from '../logging'
import { injectShell } from '../startup/desktopShell'
import { folderEntries, writeArchive } from './archive'
import { generateUploadPath } from './records/recordFiles'
import { UploadRecordHelper } from './records/UploadRecordHelper'
import { getBaseCachePath } from './storage-driver/accFolders'
import { injectAccServer } from './storage-driver/AccServer'
import { AccUploadHelper, type Driver } from './storage-driver/transferHelpers'
import { isUnfinished, taskIdsOf, TransferService, uidsOf } from './TransferService'

/** Uploads to the cloud, or only for peers on the network. */
@injectAccServer
@injectShell
@injectLogger
export class AccUploadService
  extends TransferService<UploadRecordHelper, AccUploadHelper>
  implements Served<AccUploadCommands>
{
  /** A folder for each archive, so that equal names don't meet. */
  private readonly archives: string

  constructor(server: Driver, shell: Pick<Shell, 'app'>, logger: Pick<Logger, 'error'>) {
    const userData = shell.app.path('userData')
    super(new UploadRecordHelper(generateUploadPath(userData), logger), new AccUploadHelper(server))
    this.archives = join(getBaseCachePath(userData), 'caches/archives')
    void this.removeOldArchives()
    serveChannel(accUploadChannel, this)
  }

  async uploadFiles({ taskUid, groupId, noCloud, extraState, files }: UploadFilesRequest) {
    const records = files.map(({ transferUid, filePath, totalSize, name, parentUid, storageUid, zip }) => {
      const archive = zip?.enable ? this.planArchive(filePath) : undefined
      const record: TransferRecord = {
        taskUid,
        recordUid: transferUid,
        name: archive?.zipName ?? name,
        dir: false,
        groupId,
        totalSize,
        transferSize: 0,
        status: Status.pending,
        path: filePath,
        startTime: Date.now(),
        extraState,
        parentUid,
        storageUid,
        noCloud,
        files: [newFile({ transferUid, filePath: '', name, totalSize: 0 })],
      }
      return archive ? { ...record, zip: archive } : record
    })
    this.records.pushRecord(...records)
    this.emit('add', records)
    await this.markFailure(uidsOf(records), this.requestFiles(records))
  }

  async uploadDir({ taskUid, dirName, groupId, totalSize, noCloud, extraState, parentUid, files }: UploadDirRequest) {
    const record: TransferRecord = {
      taskUid,
      recordUid: taskUid,
      name: basename(dirName),
      dir: true,
      groupId,
      totalSize,
      transferSize: 0,
      status: Status.pending,
      startTime: Date.now(),
      extraState,
      parentUid,
      noCloud,
      files: files.map(newFile),
    }
    this.records.pushRecord(record)
    this.emit('add', [record])
    await this.markFailure([taskUid], this.requestFolder(record))
  }

  async startUpload(recordUids: string[]) {
    const started = this.changeStatus(recordUids, Status.pending)
    const singleFiles = started.filter(({ dir }) => !dir)
    for (const task of taskIdsOf(singleFiles)) {
      const records = singleFiles.filter(({ taskUid }) => taskUid === task)
      this.restart(records, this.requestFiles(records))
    }
    for (const folder of started.filter(({ dir }) => dir)) this.restart([folder], this.requestFolder(folder))
  }

  async stopUpload(recordUids: string[]) {
    const stopped = this.changeStatus(recordUids, Status.stop)
    // Their records stay stopped whatever the driver says.
    if (stopped.length > 0) this.driver.stopByTransferUid({ transferIds: uidsOf(stopped) }).catch(() => {})
  }

  async deleteRecord(recordUids: string[]) {
    const removed = this.records.deleteRecords(recordUids)
    const unfinished = removed.filter(isUnfinished)
    if (unfinished.length === 0) return
    this.cancel(unfinished)
    this.emit('delete', removed)
  }

  async updateStatus(recordUids: string[], status: Status) {
    this.changeStatus(recordUids, status)
  }

  /** Does nothing for a record that is uploaded as it is. */
  async archive({ zip, path, files }: TransferRecord) {
    if (!zip || !path || existsSync(zip.zipPath)) return
    await writeArchive(zip.zipPath, await folderEntries(path, files[0].fileName))
  }

  async batchArchive(records: TransferRecord[]) {
    await Promise.all(records.map((record) => this.archive(record)))
  }

  private planArchive(path: string) {
    const zipName = `${parse(path).name}.zip`
    return { zipName, zipPath: join(this.archives, nanoid(), zipName), enable: true }
  }

  /** Single files of one task. Those that were deleted, stopped or lost while they were archived are left out. */
  private async requestFiles(records: TransferRecord[]) {
    await this.batchArchive(records)
    const wanted = records.filter(
      ({ recordUid, status }) => this.records.findRecord(recordUid) && status === Status.pending,
    )
    if (wanted.length === 0) return
    const { taskUid: taskId, noCloud } = wanted[0]
    const files = wanted.map(({ recordUid, zip, path = '' }) => ({
      filePath: zip ? zip.zipPath : path,
      transferId: recordUid,
      taskId,
    }))
    await this.driver.upload({ taskId, noCloud, files })
  }

  private requestFolder({ taskUid: taskId, noCloud, files }: TransferRecord) {
    const entries = files.map(({ filePath, transferUid }) => ({ filePath, transferId: transferUid, taskId }))
    return this.driver.upload({ taskId, noCloud, files: entries })
  }

  private restart(records: TransferRecord[], request: Promise<unknown>) {
    // The records tell of a failure.
    this.markFailure(uidsOf(records), request).catch(() => {})
  }

  /** Ends whole tasks, but only single transfers of a task that others still use. */
  private cancel(records: TransferRecord[]) {
    const used = new Set(taskIdsOf(this.listRecords().filter(isUnfinished)))
    const shared = records.filter(({ taskUid }) => used.has(taskUid))
    const own = records.filter(({ taskUid }) => !used.has(taskUid))
    // Nobody misses a transfer without a record.
    if (own.length > 0) this.driver.delete({ taskIds: taskIdsOf(own) }).catch(() => {})
    if (shared.length > 0) this.driver.stopByTransferUid({ transferIds: uidsOf(shared) }).catch(() => {})
  }

  /** The driver may offer an archive to peers until the app ends, and a failed upload needs it again. */
  private async removeOldArchives() {
    const needed = new Set(this.listRecords().map(({ zip }) => zip && dirname(zip.zipPath)))
    const folders = await readdir(this.archives).catch(() => [])
    for (const folder of folders.map((name) => join(this.archives, name))) {
      if (!needed.has(folder)) await rm(folder, { recursive: true, force: true }).catch(() => {})
    }
  }
}

function newFile({ transferUid, filePath, name, totalSize }: UploadDirRequest['files'][number]): TransferRecordFile {
  return {
    transferUid,
    fileName: name,
    filePath,
    fileCid: '',
    totalSize,
    transferSize: 0,
    status: Status.pending,
  }
}

export const injectAccUploadService = createDecorator(AccUploadService)
