/*
 * Picks the pictures out of a list of cloud items and shows them together in the preview window.
 * `previewPictures` fetches the addresses first, while `showPictures` takes pictures whose
 * addresses are known.
 */
import { oneAtATime } from '@pages/features/shared'
import { type CloudFileItem, FileItemType, type FilePreviewPictures, getFileInfo, showFileToast } from '@pages/files'
import { FileKind, getFileKind } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

export const picturesOf = <Item extends CloudFileItem>(items: Item[]) =>
  items.filter(({ type, ext }) => type === FileItemType.file && getFileKind(ext) === FileKind.image)

/** Shows pictures of the cloud beside each other. */
export const previewPictures = oneAtATime(async (pictures: CloudFileItem[]) => {
  try {
    // `Promise.all` keeps the order of its input, so `files[index]` belongs to `pictures[index]`.
    // One failed request fails them all.
    const files = await Promise.all(pictures.map(({ uid }) => getFileInfo(uid)))
    showPictures(pictures.map(({ name }, index) => ({ name, url: files[index].fileUrl })))
  } catch {
    showFileToast({ msg: '预览失败' })
  }
})

export const showPictures = (pictures: FilePreviewPictures['pictures']) =>
  ChildWindowManager.getInstance().show(WindowKey.filePreview, { type: 'pictures', data: { pictures } })
