import type { IBlobManager } from '../../kernel/ids/IBlobManager'
import type { CoursewareFile } from '../../kernel/ids/IStorageService'
import { CoursewareErrorCode, createSyncError } from '../../package/coursewareErrors'
import type { CoursewareServiceReply } from '../requests/coursewareRequest'
import { preferredPolicy, uploadOne, type UploadedFile, type UploadEntry, type UploadPolicy } from './uploadOne'

/** Uploads all files at once. One that fails makes the whole upload fail. */
export async function uploadFiles(
  { policyList }: { policyList: UploadPolicy[] },
  entries: UploadEntry[],
  signal?: AbortSignal,
): Promise<UploadedFile[]> {
  try {
    const policy = entries.length > 0 ? preferredPolicy(policyList) : undefined
    const results = await Promise.all(
      entries.map(({ blob, ...entry }) =>
        blob ? uploadOne(policy!, { ...entry, blob }, signal) : missingBytes(entry.hash),
      ),
    )
    const failures = results.filter(({ error_code }) => error_code !== 0)
    if (failures.length > 0)
      throw Object.assign(new Error(failures[0].message || 'upload files error'), { detail: failures })
    return results.map(({ data }) => {
      const { hash, fileKey, downloadUrl } = data!
      return { hash, fileKey, downloadUrl }
    })
  } catch (error) {
    throw createSyncError('UploadFiles', error)
  }
}

function missingBytes(hash: string): CoursewareServiceReply<UploadedFile> {
  return { error_code: CoursewareErrorCode.missingBytes, message: `需要上传文件${hash},但是文件中blob数据缺失` }
}

/** The bytes of the files that the service still needs, in its order. */
export async function collectUploadBlobs(
  needed: { hash: string; name?: string }[],
  files: CoursewareFile[],
  blobManager: IBlobManager,
  findBytes: (file: CoursewareFile) => Promise<Blob | undefined> = ({ url }) => fetchMissingBlob(url),
): Promise<UploadEntry[]> {
  const entries: UploadEntry[] = []
  for (const entry of needed) {
    const file = files.find(({ hash }) => hash === entry.hash)
    const blob = blobManager.getBlob(entry.hash) ?? (file && (await findBytes(file)))
    // The file may have got another hash from the bytes that were found.
    entries.push({ ...entry, hash: file?.hash ?? entry.hash, extension: file?.extension, type: file?.type, blob })
  }
  return entries
}

/** An error page is no file. */
export async function fetchMissingBlob(url: string | undefined, signal?: AbortSignal): Promise<Blob | undefined> {
  if (!url) return undefined
  try {
    const response = await fetch(url, { mode: 'cors', cache: 'no-cache', signal })
    return response.ok ? await response.blob() : undefined
  } catch {
    // Without its bytes the file is reported as missing.
    return undefined
  }
}
