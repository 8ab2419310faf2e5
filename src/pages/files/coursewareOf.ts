import type { CloudFileInfo } from './cloudFile'
import type { FilePreviewVxData } from './filePreviewState'

/** What the player opens for a courseware file. */
export function coursewareOf(file: CloudFileInfo): FilePreviewVxData {
  const { fileName: vxFileName, fileUid, version, fileOpenUrl, extraContent } = file
  if (!extraContent) return { vxFileName, vxFileUid: fileUid, version, vxPreviewUrl: fileOpenUrl }
  const opened = JSON.parse(extraContent) as { vxFileUid: string; version?: string }
  return { vxFileName, vxFileUid: opened.vxFileUid, version: opened.version }
}
