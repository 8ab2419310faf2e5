/*
 * Uploads files chosen in the page and returns the outcome instead of showing it. Checks that need
 * only the files come first, then `checkUpload` asks the cloud and perhaps the teacher, and
 * `uploadFiles` starts last. One refused file keeps the whole choice from going.
 */
import { LoggerClient } from '@pages/channels'
import { INVALID_FILE_NAME_MESSAGE, isValidFileName, maxFileNameLength } from '@pages/files'
import type { FileInfo } from '@shared/exposed'
import { checkUpload, refuseLargeItems } from './checkUpload'
import { pathOf } from './localFiles'
import { targetOf, uploadFiles, type UploadOptions } from './startUploads'
import { refuseIfAny, UploadRefusal } from './UploadRefusal'

/** Refuses what can't be sent on its own: files without content and names that are too long. */
export function checkFiles(files: FileInfo[]) {
  refuseIfAny(files, ({ fileSize }) => fileSize === 0, '上传失败，文件不能没有内容')
  // Exactly `maxFileNameLength` characters still pass.
  const isLong = ({ fileName }: FileInfo) => fileName.length > maxFileNameLength
  refuseIfAny(files, isLong, `文件名不得超过${maxFileNameLength}个字符`)
}

/** Uploads files that were chosen in the page. The caller shows the message of a failure. */
export async function selectNeedUploadFiles(
  chosen: File[],
  options: UploadOptions = {},
): Promise<{ success: boolean; msg?: string }> {
  const files = chosen.map((file) => ({ fileName: file.name, fileSize: file.size, filePath: pathOf(file) }))
  // Settled before the first `await`, so opening another folder meanwhile doesn't move the upload.
  const parentDirUid = targetOf(options)
  const items = files.map((file) => ({ ...file, size: file.fileSize }))
  try {
    refuseLargeItems(items)
    checkFiles(files)
    refuseIfAny(files, ({ fileName }) => !isValidFileName(fileName), INVALID_FILE_NAME_MESSAGE)
    if (window.pathHelper.existDir(files.map(({ filePath }) => filePath))) throw new UploadRefusal('不支持上传文件夹')
    const replaced = await checkUpload(items, parentDirUid)
    // `replaced` lets `uploadFiles` send files whose names are taken apart from the others.
    await uploadFiles(files, { ...options, parentDirUid, replaced })
    return { success: true }
  } catch (error) {
    if (error instanceof UploadRefusal) return { success: false, msg: error.message }
    // Unexpected errors are logged, and the caller gets no `msg` for them.
    LoggerClient.error('uploadFiles error:', error)
    return { success: false }
  }
}
