import {
  appWindowFillPath,
  deviceMobileFillPath,
  fileAudioFillPath,
  fileDocFillPath,
  fileFillPath,
  fileImageFillPath,
  filePdfFillPath,
  filePptFillPath,
  fileTxtFillPath,
  fileVideoFillPath,
  fileXlsFillPath,
  fileZipFillPath,
  folderOpenFillPath,
  folderSimpleFillPath,
} from '@shared/iconPaths'
import { phosphorPicture } from '../icons/phosphorPicture'
import { FileKind } from './FileKind'

/** White letters on a page of the courseware's own colour. */
const courseware =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path fill="#1764E0" d="M5 2h9.5L20 7.5V20.5a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 20.5V3a1 1 0 0 1 1-1z"/><path fill="#9CC1FA" d="M14.5 2 20 7.5h-4A1.5 1.5 0 0 1 14.5 6z"/><path fill="none" stroke="#fff" stroke-width="1.6" d="M7 11.5l1.3 6 3.3-6M12.8 11.5l3.2 6M17.7 11.5l-6 6"/></svg>'

/** The picture of each kind of file: filled drawings of Phosphor, the letters cut out. */
export const fileKindIcons: Record<FileKind, string> = {
  [FileKind.image]: phosphorPicture(fileImageFillPath, '#0A8F8F'),
  [FileKind.ppt]: phosphorPicture(filePptFillPath, '#E0591B'),
  [FileKind.doc]: phosphorPicture(fileDocFillPath, '#1D70F2'),
  [FileKind.txt]: phosphorPicture(fileTxtFillPath, '#626773'),
  [FileKind.music]: phosphorPicture(fileAudioFillPath, '#5F4CEB'),
  [FileKind.video]: phosphorPicture(fileVideoFillPath, '#5F4CEB'),
  [FileKind.apk]: phosphorPicture(deviceMobileFillPath, '#1E8A55'),
  [FileKind.exe]: phosphorPicture(appWindowFillPath, '#626773'),
  [FileKind.zip]: phosphorPicture(fileZipFillPath, '#626773'),
  [FileKind.excel]: phosphorPicture(fileXlsFillPath, '#1E8A55'),
  [FileKind.file]: phosphorPicture(fileFillPath, '#A9AEB8'),
  [FileKind.pdf]: phosphorPicture(filePdfFillPath, '#D4302F'),
  [FileKind.folder]: phosphorPicture(folderSimpleFillPath, '#FFB65D'),
  [FileKind.folder2]: phosphorPicture(folderOpenFillPath, '#FFB65D'),
  [FileKind.vxCloud]: `data:image/svg+xml,${encodeURIComponent(courseware)}`,
}
