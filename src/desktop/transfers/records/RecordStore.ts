import type { Logger } from '@shared/logger'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'
import type { TransferProgress } from '../storage-driver/transferHelpers'
import { FileDatabase } from './FileDatabase'
import type { MergeProgress } from './mergeProgress'

/** The driver reports hundreds of times a second; each save writes all records. */
const saveProgressMs = 300

/** The transfers of one direction, newest first. They are kept in a file and survive restarts. */
export abstract class RecordStore {
  protected records: TransferRecord[] = []
  private readonly file: FileDatabase<{ records: TransferRecord[] }>
  private isLoaded = false
  private progressTimer?: NodeJS.Timeout

  constructor(
    path: string,
    private readonly merge: MergeProgress,
    private readonly logger: Pick<Logger, 'error'>,
  ) {
    this.file = new FileDatabase(path, parseRecords)
    this.load()
  }

  abstract pushRecord(...records: TransferRecord[]): void

  /** Those of one group or several; without a group all. */
  listRecords(groups?: string | string[]): TransferRecord[] {
    return this.records.filter(inGroups(groups))
  }

  findRecord(recordUid: string): TransferRecord | undefined {
    return this.records.find((record) => record.recordUid === recordUid)
  }

  clearRecord(group?: string) {
    const isCleared = inGroups(group)
    this.records = this.records.filter((record) => !isCleared(record))
    this.save()
  }

  /** Returns what was removed. */
  deleteRecords(recordUids: string[]): TransferRecord[] {
    const removed = this.records.filter(({ recordUid }) => recordUids.includes(recordUid))
    this.records = this.records.filter((record) => !removed.includes(record))
    this.save()
    return removed
  }

  /** Returns the records whose status was another. */
  setStatus(recordUids: string[], status: Status): TransferRecord[] {
    const changed = this.records.filter((record) => recordUids.includes(record.recordUid) && record.status !== status)
    for (const record of changed) this.applyStatus(record, status)
    this.save()
    return changed
  }

  /** Ends what is under way, as the driver is gone. Returns the changed records. */
  failUnfinished(): TransferRecord[] {
    const changed = this.records.filter(({ status }) => isUnderWay(status))
    if (changed.length === 0) return []
    for (const record of changed) failWhatIsUnderWay(record)
    this.save()
    return changed
  }

  /** Returns the record that the driver's message has changed, if there is one. */
  updateProgress(progress: TransferProgress): TransferRecord | undefined {
    const record = this.recordOf(progress)
    if (!record || !this.merge(record, progress, Date.now())) return undefined
    this.progressTimer ??= setTimeout(() => this.save(), saveProgressMs).unref()
    return record
  }

  protected applyStatus(record: TransferRecord, status: Status) {
    record.status = status
    if (!record.dir || status !== Status.pending) return
    // The others wait again, too; as failed ones they would end the folder with the first that arrives.
    for (const file of record.files) if (file.status !== Status.finish) file.status = status
  }

  protected recordOf({ taskId }: TransferProgress) {
    return this.findRecord(taskId)
  }

  protected save() {
    clearTimeout(this.progressTimer)
    this.progressTimer = undefined
    if (!this.isLoaded) this.load()
    // Written now, the few records of this run would replace all those of the file.
    if (!this.isLoaded) return
    this.file
      .write(() => ({ records: this.records }))
      .catch((error) => this.logger.error('transfer records', 'not saved; the next change saves them all', error))
  }

  private load() {
    try {
      const stored = this.file.read()?.records ?? []
      const known = new Set(this.records.map(({ recordUid }) => recordUid))
      this.records.push(...stored.filter(({ recordUid }) => !known.has(recordUid)).map(failWhatIsUnderWay))
      this.isLoaded = true
    } catch (error) {
      this.logger.error('transfer records', 'not read; the next change tries again', error)
    }
  }
}

function parseRecords({ records }: { records: TransferRecord[] }) {
  const isRecord = (record: any) => typeof record?.recordUid === 'string' && Array.isArray(record.files)
  if (!records.every(isRecord)) throw new Error('not a list of transfer records')
  return { records }
}

const inGroups =
  (groups?: string | string[]) =>
  ({ groupId = '' }: TransferRecord) =>
    !groups || [groups].flat().includes(groupId)

const underWay = new Set<Status>([Status.ing, Status.caching, Status.pending])
export const isUnderWay = (status: Status) => underWay.has(status)

/** A new driver knows nothing of transfers from before its start. As failed ones the user can start them again. */
function failWhatIsUnderWay(record: TransferRecord): TransferRecord {
  // Only the files of a folder have a state of their own.
  for (const entry of record.dir ? [record, ...record.files] : [record]) {
    if (isUnderWay(entry.status)) entry.status = Status.error
  }
  return record
}
