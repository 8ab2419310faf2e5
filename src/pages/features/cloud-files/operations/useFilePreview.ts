/*
 * Shows one cloud file in the preview window. `preparePreview` turns the item into data for its
 * kind, and `previewFile` shows that or a toast.
 */
import { useMemo } from 'react'
import {
  type CloudFileItem,
  CloudFileType,
  coursewareOf,
  type FilePreviewState,
  getFileInfo,
  getFilePreviewUrl,
  showFileToast,
} from '@pages/files'
import { FileKind, getFileKind } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

/**
 * These kinds are shown through an address from `getFilePreviewUrl`, the media below through the
 * `fileUrl` of the file itself.
 */
const documents: FileKind[] = [FileKind.doc, FileKind.pdf, FileKind.txt, FileKind.excel, FileKind.ppt]
const media: FileKind[] = [FileKind.image, FileKind.video, FileKind.music]

/** Undefined for what can't be shown. */
async function preparePreview(item: CloudFileItem): Promise<FilePreviewState | undefined> {
  const { fileInfoResp: file, uid } = item
  const kind = getFileKind(item.ext)
  // An item without file details, such as one of an unlisted kind, ends as undefined and gets the
  // toast about the format.
  if (!file) return
  if (kind === FileKind.vxCloud)
    return file.fileType === CloudFileType.vxCloud ? { type: kind, data: coursewareOf(file) } : undefined

  const data = { fileName: file.fileName, source: item }
  if (documents.includes(kind)) return { type: kind, data: { ...data, url: await getFilePreviewUrl(uid) } }
  if (media.includes(kind)) return { type: kind, data: { ...data, url: (await getFileInfo(uid)).fileUrl } }
}

/** Shows files in a window of their own. */
export function useFilePreview() {
  // The empty dependency list keeps one `isOpening` across renders. A second click while the
  // address is being fetched is therefore ignored.
  return useMemo(() => {
    let isOpening = false
    async function previewFile(item: CloudFileItem) {
      if (isOpening) return
      isOpening = true
      try {
        const preview = await preparePreview(item)
        if (preview) ChildWindowManager.getInstance().show(WindowKey.filePreview, preview)
        else showFileToast({ msg: '该文件格式暂不支持预览，请下载后查看' })
      } catch {
        showFileToast({ msg: '预览失败' })
      } finally {
        // Released after failures too, or one failed preview would block all later ones.
        isOpening = false
      }
    }
    return { previewFile }
  }, [])
}
