/*
 * Uploads files and folders of this machine, whether they come from a system dialog, a drop or a
 * choice in the page. Dialogs and drops meet in `upload`, which reads the paths, has everything
 * checked, starts the transfers and shows a failure itself. `selectNeedUploadFiles` checks more
 * strictly and returns the outcome to its caller. Both ways stop by throwing `UploadRefusal`,
 * whose text is meant for the teacher. The world outside is reached through `tools`.
 */
import { partition } from 'lodash-es'
import type { FileInfo, FileTree } from '@shared/exposed'
import { uuid } from '@shared/registry'
import {
  cloudFilesStore,
  INVALID_FILE_NAME_MESSAGE,
  isValidFileName,
  maxFileNameLength,
  RootDirType,
} from '../../model'
import type { FileTools } from '../fileTools'
import { checkUpload, refuseLargeItems, type UploadItem, UploadRefusal } from './checkUpload'

/** Files in one selection that holds folders. */
const maxUploadCount = 1024

export interface UploadOptions {
  /** The teacher's own files, when absent. */
  groupId?: RootDirType
  /** The cloud folder that takes the files in; the open one, when absent. */
  parentDirUid?: string
  /** Found again in the records of the uploads. */
  extraState?: unknown
}

/** The shell gives chosen and dropped files their path. */
type LocalFile = File & { path: string }

const pathsOf = (files: File[]) => files.map((file) => (file as LocalFile).path)

/**
 * Goes depth first and drops the folders themselves: `one.txt` beside `inner/two.txt` gives
 * `one.txt`, `two.txt`. A folder without files adds nothing.
 */
const flattenDirFiles = ({ children = [] }: FileTree): FileTree[] =>
  children.flatMap((child) => (child.isDir ? flattenDirFiles(child) : child))

/** Brings files of this machine into the cloud. */
export function createFileUploads(tools: FileTools) {
  const { store, accUpload, fileOpen, logger, showMessage } = tools
  // The last breadcrumb is the open folder. Without a `parentDirUid` there has to be at least one
  // breadcrumb, or this throws.
  const targetOf = ({ parentDirUid }: UploadOptions) => parentDirUid ?? cloudFilesStore.get().breadcrumbs.at(-1)!.key

  // One call makes one task, in which each file has a transfer uid of its own. An absent
  // `extraState` stays undefined instead of becoming JSON text.
  function startFiles(files: FileInfo[], parentUid: string, { groupId, extraState }: UploadOptions) {
    const { storageUid } = store.get()
    return accUpload.uploadFiles({
      taskUid: uuid(),
      groupId: groupId ?? RootDirType.myfile,
      extraState: extraState === undefined ? undefined : JSON.stringify(extraState),
      files: files.map(({ fileName, filePath, fileSize }) => ({
        transferUid: uuid(),
        filePath,
        totalSize: fileSize,
        name: fileName,
        parentUid,
        storageUid,
      })),
    })
  }

  /** The cloud's folders are made from `dirInfo` once the files are there. */
  const startFolder = (dirInfo: FileTree, parentUid: string, { groupId, extraState: extra }: UploadOptions) =>
    accUpload.uploadDir({
      taskUid: uuid(),
      groupId: groupId ?? RootDirType.myfile,
      totalSize: 0,
      extraState: JSON.stringify({ storageUid: store.get().storageUid, dirInfo, parentUid, extra }),
      parentUid,
      dirName: dirInfo.fileName,
      files: flattenDirFiles(dirInfo).map(({ fileUid, filePath, fileSize, fileName }) => ({
        transferUid: fileUid,
        filePath,
        totalSize: fileSize,
        name: fileName,
      })),
    })

  function readFolders(paths: string[], fileCount: number): FileTree[] {
    // What the single files leave of the limit. After 1000 files the first folder is read with
    // room for 24, and if it holds 20, the next with room for 4. Single files on their own never
    // meet the limit, as the loop then doesn't run.
    let room = maxUploadCount - fileCount
    const folders: FileTree[] = []
    for (const path of paths) {
      const folder = tools.paths().getDirAllTreeFileInfo(path, room)
      // A folder without files takes no room and isn't uploaded.
      if (!folder.totalCount) continue
      room -= folder.totalCount
      folders.push(folder)
    }
    return folders
  }

  async function uploadPaths(folderPaths: string[], filePaths: string[], options: UploadOptions) {
    const files = filePaths.length ? tools.paths().getFileInfoByFilePath(filePaths) : []
    const folders = readFolders(folderPaths, files.length)
    const items: UploadItem[] = [
      ...files.map((file) => ({ ...file, size: file.fileSize })),
      ...folders.map((folder) => ({ ...folder, size: folder.totalFileSize ?? 0 })),
    ]
    // Also reached when the selection held nothing but folders without files.
    if (items.length === 0) throw new UploadRefusal('没有可以上传的内容')

    // Settled before the first `await`, so the target stays the same if another folder is opened
    // while the checks run.
    const parentUid = targetOf(options)
    // The size is checked here before the cloud is asked. No transfer starts until all items have
    // passed both checks.
    refuseLargeItems(items)
    await checkUpload(tools, items, parentUid)
    // Starts run one after another. When one fails, the later ones don't begin, and those already
    // started aren't taken back here.
    if (files.length) await startFiles(files, parentUid, options)
    for (const folder of folders) await startFolder(folder, parentUid, options)
  }

  async function upload(folderPaths: string[], filePaths: string[], options: UploadOptions = {}) {
    try {
      await uploadPaths(folderPaths, filePaths, options)
    } catch (error) {
      showMessage({ msg: describeFailure(error), type: 'error' })
      // A refusal is an expected outcome and only shown. Other errors are logged as well, since
      // their message tells the teacher little.
      if (!(error instanceof UploadRefusal)) logger.error('uploadPaths', error)
    }
  }

  async function selectUploadFiles(options?: UploadOptions) {
    const paths = await fileOpen.showOpenDialog({
      title: '选择文件',
      properties: ['openFile', 'multiSelections'],
      buttonLabel: '选择',
    })
    // An empty choice ends quietly here. `uploadPaths` would answer it with a refusal.
    if (paths.length) await upload([], paths, options)
  }

  async function selectUploadDir(options?: UploadOptions) {
    const paths = await fileOpen.showOpenDialog({
      title: '选择文件夹',
      properties: ['openDirectory', 'multiSelections'],
      buttonLabel: '选择',
    })
    if (paths.length) await upload(paths, [], options)
  }

  async function dragUploadFiles(dropped: File[], options?: UploadOptions) {
    // Asked path by path, because `existDir` gives a single answer for the whole list it gets.
    const isFolder = (path: string) => tools.paths().existDir([path])
    const [folders, files] = partition(pathsOf(dropped), isFolder)
    await upload(folders, files, options)
  }

  // The first check that fails decides the message, so the order matters for a file with several
  // faults.
  function checkChosenFiles(files: FileInfo[]) {
    refuseLargeItems(files.map(({ fileSize }) => ({ size: fileSize })))
    if (files.some(({ fileSize }) => fileSize === 0)) throw new UploadRefusal('上传失败，文件不能没有内容')
    const names = files.map(({ fileName }) => fileName)
    // A name of exactly `maxFileNameLength` characters still passes.
    if (names.some((name) => name.length > maxFileNameLength))
      throw new UploadRefusal(`文件名不得超过${maxFileNameLength}个字符`)
    if (!names.every(isValidFileName)) throw new UploadRefusal(INVALID_FILE_NAME_MESSAGE)
    if (tools.paths().existDir(files.map(({ filePath }) => filePath))) throw new UploadRefusal('不支持上传文件夹')
  }

  /** Uploads files that were chosen in the page. The caller shows the message of a failure. */
  async function selectNeedUploadFiles(
    chosen: File[],
    options: UploadOptions = {},
  ): Promise<{ success: boolean; msg?: string }> {
    const paths = pathsOf(chosen)
    // `pathsOf` keeps the order of `chosen`, so the index joins each file with its path.
    const files = chosen.map(({ name, size }, index) => ({ fileName: name, fileSize: size, filePath: paths[index] }))
    const parentUid = targetOf(options)
    try {
      checkChosenFiles(files)
      await checkUpload(
        tools,
        files.map((file) => ({ ...file, size: file.fileSize })),
        parentUid,
      )
      await startFiles(files, parentUid, options)
      return { success: true }
    } catch (error) {
      if (error instanceof UploadRefusal) return { success: false, msg: error.message }
      // The caller gets no `msg` here and needs a text of its own for this case.
      logger.error('uploadFiles error:', error)
      return { success: false }
    }
  }

  return { selectUploadFiles, selectUploadDir, dragUploadFiles, selectNeedUploadFiles }
}

function describeFailure(error: unknown) {
  if (error instanceof UploadRefusal) return error.message
  // The limit is recognised by the text of the error, so this depends on the wording `maxCount
  // error`. Other errors get a general message, which keeps technical text away from the teacher.
  return String(error).includes('maxCount error') ? `上传文件数量最多${maxUploadCount}个` : '上传失败'
}
