import { isEqual, sortBy } from 'lodash-es'
import {
  checkChildNames,
  type CloudFileItem,
  FileItemType,
  getDirAllFiles,
  RootDirType,
  toCloudFileItems,
  TransferType,
} from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import type { TransferRecord } from '@shared/transfer-record'
import { getTransferRecords, postTransferRecords } from '../records/cloudRecords'
import { describeTransfer } from '../records/transferRows'
import { buildNestedUploadRequest, classUidOf, folderTreeOf, replacedUidsOf } from './nestedUpload'
import { type Replacement, replaceItems } from './replaceItems'

const files = '/quendal-gateway/teaching/file/v1/dir/file'

/** The gateway has nothing more to do with these files, for instance because their folder is gone. */
const settled = '040205'

/** The cloud item of each upload, once it has one. */
type AddedUids = Map<TransferRecord, string | undefined>

/**
 * Adds finished uploads, into the same folder and for the same class, to the teacher's cloud files.
 * An answer may get lost, or the app may end before it arrives; what the cloud has taken in by then isn't added again.
 */
export async function registerFinishedUploads(records: TransferRecord[]) {
  try {
    const namesakes = await findNamesakes(records)
    const uids = await findRegistered(records, namesakes)
    const isRepeated = uids.size > 0
    await registerOthers(records, uids)
    await replaceItems(findReplaced(records, namesakes, uids))

    const listed = isRepeated ? (await getTransferRecords()).map(({ fileItemUid }) => fileItemUid) : []
    const unlisted = records.filter((record) => !listed.includes(uids.get(record) ?? ''))
    if (unlisted.length === 0) return
    await postTransferRecords(
      unlisted.map((record) => ({
        ...describeTransfer(record),
        fileItemUid: uids.get(record),
        transferType: TransferType.upload,
      })),
    )
  } catch (error) {
    if ((error as { code?: string } | undefined)?.code !== settled) throw error
  }
}

/** What the folder holds by the names of the uploads. */
async function findNamesakes(records: TransferRecord[]) {
  const namesOf = (folders: boolean) => records.filter(({ dir }) => dir === folders).map(({ name }) => name)
  const dirUid = records[0].parentUid ?? ''
  return toCloudFileItems(await checkChildNames({ fileNames: namesOf(false), dirNames: namesOf(true), dirUid }))
}

const isNamesake = (record: TransferRecord, { name, type }: CloudFileItem) =>
  name === record.name && type === (record.dir ? FileItemType.folder : FileItemType.file)

/** The cloud items of those that an earlier attempt has added. */
async function findRegistered(records: TransferRecord[], namesakes: CloudFileItem[]) {
  const uids: AddedUids = new Map()
  for (const record of records) {
    for (const item of namesakes.filter((namesake) => isNamesake(record, namesake))) {
      if (await isSameUpload(record, item)) uids.set(record, item.uid)
    }
  }
  return uids
}

async function isSameUpload(record: TransferRecord, { uid, shareClassUids, fileInfoResp }: CloudFileItem) {
  const classUid = classUidOf(record)
  if (classUid && !shareClassUids?.includes(classUid)) return false
  const cids = record.files.map(({ fileCid }) => fileCid)
  if (!record.dir) return fileInfoResp?.fileCid === cids[0]
  const inFolder = (await getDirAllFiles(uid)).map(({ fileCid }) => fileCid)
  return isEqual(inFolder.sort(), cids.sort())
}

async function registerOthers(records: TransferRecord[], uids: AddedUids) {
  // The gateway answers in the order of the request: files, then folders.
  const others = sortBy(
    records.filter((record) => !uids.has(record)),
    (record) => (record.dir ? (folderTreeOf(record) ? 1 : 2) : 0),
  )
  if (others.length === 0) return
  const path = others[0].groupId === RootDirType.classes ? `${files}/and/share/nested` : `${files}/nested`
  const added = await GatewayClient.post<string[]>(path, buildNestedUploadRequest(others))
  others.forEach((record, index) => uids.set(record, added[index]))
}

/** What the uploads replace, as the teacher has agreed. An upload may fail, so it has stayed until now. */
function findReplaced(records: TransferRecord[], namesakes: CloudFileItem[], uids: AddedUids): Replacement[] {
  const added = new Set(uids.values())
  return records.flatMap((record) => {
    const agreed = replacedUidsOf(record)
    return namesakes
      .filter((item) => agreed.includes(item.uid) && isNamesake(record, item) && !added.has(item.uid))
      .map((old) => ({ old, uid: uids.get(record), classUid: classUidOf(record) }))
  })
}
