import { isEqual, sortBy } from 'lodash-es'
import {
  checkChildNames,
  type CloudFileRecord,
  getDirAllFiles,
  RootDirType,
  TransferType,
} from '@pages/features/cloud-files'
import { GatewayClient } from '@pages/gateway'
import type { TransferRecord } from '@shared/transfer-record'
import { getTransferRecords, postTransferRecords } from '../records/cloudRecords'
import { describeTransfer } from '../records/transferRows'
import { buildNestedUploadRequest, classUidOf, folderTreeOf } from './nestedUpload'

const files = '/quendal-gateway/teaching/file/v1/dir/file'

/** The gateway has nothing more to do with these files, for instance because their folder is gone. */
const settled = '040205'

/**
 * Adds finished uploads, into the same folder and for the same class, to the teacher's cloud files.
 * An answer may get lost, or the app may end before it arrives; what the cloud has taken in by then isn't added again.
 */
export async function registerFinishedUploads(records: TransferRecord[]) {
  try {
    const uids = await findRegistered(records)
    const isRepeated = uids.size > 0
    await registerOthers(records, uids)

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

/** The cloud items of those that an earlier attempt has added. */
async function findRegistered(records: TransferRecord[]) {
  const namesOf = (folders: boolean) => records.filter(({ dir }) => dir === folders).map(({ name }) => name)
  const namesakes = await checkChildNames({
    fileNames: namesOf(false),
    dirNames: namesOf(true),
    dirUid: records[0].parentUid ?? '',
  })
  const uids = new Map<TransferRecord, string | undefined>()
  for (const record of records) {
    for (const item of namesakes) {
      if (await isSameUpload(record, item)) uids.set(record, item.fileInfoResp?.fileUid ?? item.dirInfoResp?.dirUid)
    }
  }
  return uids
}

async function isSameUpload(record: TransferRecord, { fileInfoResp: file, dirInfoResp: folder }: CloudFileRecord) {
  const classUid = classUidOf(record)
  if (classUid && !(file ?? folder)?.shareClassUids?.includes(classUid)) return false

  const cids = record.files.map(({ fileCid }) => fileCid)
  if (!record.dir) return file?.fileName === record.name && file.fileCid === cids[0]
  if (folder?.dirName !== record.name) return false
  const inFolder = (await getDirAllFiles(folder.dirUid)).map(({ fileCid }) => fileCid)
  return isEqual(inFolder.sort(), cids.sort())
}

async function registerOthers(records: TransferRecord[], uids: Map<TransferRecord, string | undefined>) {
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
