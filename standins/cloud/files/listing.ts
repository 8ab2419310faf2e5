import { extname } from 'node:path'
import type { CloudNode, FileTree } from './fileTree'

/** Types that a browser doesn't guess from the bytes. */
const contentTypes: Record<string, string> = {
  '.svg': 'image/svg+xml',
  '.pdf': 'application/pdf',
  '.txt': 'text/plain;charset=utf-8',
  '.mp4': 'video/mp4',
  '.mp3': 'audio/mpeg',
}

export function fileUrl(origin: string, { name, file }: CloudNode) {
  if (!file?.key) return ''
  const type = contentTypes[extname(name).toLowerCase()]
  return `${origin}/${file.key}${type ? `?type=${encodeURIComponent(type)}` : ''}`
}

/** Files and folders as the gateway lists them: sizes as text, times in seconds. */
export function listed(tree: FileTree, node: CloudNode, origin: string) {
  const { uid, name, updateTime, file } = node
  const shares = { shareClassUids: tree.classesOf(uid), shareStudentUids: node.studentUid ? [node.studentUid] : [] }
  if (!file) return { type: 2, updateTime, dirInfoResp: { ...folderInfo(tree, node), ...shares } }

  const folders = tree.path(node.parent)
  const fileInfoResp = {
    fileUid: uid,
    fileCid: file.cid,
    fileName: name,
    fileType: file.fileType,
    fileSize: String(file.size),
    fileUrl: fileUrl(origin, node),
    dirUid: node.parent,
    dirPath: folders.map((folder) => folder.name),
    dirUidPath: folders.map((folder) => folder.uid),
    updateTime,
    ...(file.courseware && { version: file.courseware.version, extraContent: JSON.stringify(file.courseware) }),
    ...shares,
  }
  return { type: 1, updateTime, fileInfoResp }
}

export function folderInfo(tree: FileTree, node: CloudNode) {
  const folders = tree.path(node.uid)
  return {
    dirUid: node.uid,
    dirName: node.name,
    dirType: node.dirType ?? '',
    parentDirName: folders.at(-2)?.name ?? '',
    dirPath: folders.map((folder) => folder.name),
    dirUidPath: folders.map((folder) => folder.uid),
    fileSize: String(tree.below(node.uid).reduce((sum, { file }) => sum + (file?.size ?? 0), 0)),
  }
}
