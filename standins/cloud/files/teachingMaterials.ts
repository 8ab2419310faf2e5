import { song } from '../../courseware/demoMedia'
import { cake } from '../../courseware/demoPictures'
import { films } from '../../media/films'
import type { FileTree } from './fileTree'
import type { ObjectStorage } from './objectStorage'

const files = { '分蛋糕.png': cake.bytes, '小星星.wav': song.bytes, '涂出四分之一.mp4': films.quarters.bytes }

/** Something of each kind that a lesson may show. */
export function addTeachingMaterials(tree: FileTree, storage: ObjectStorage, folder: string) {
  Object.entries(files).forEach(([fileName, bytes], index) => {
    const fileCid = `material-${index + 1}`
    const fileKey = storage.put(fileCid, bytes)
    tree.addFile(folder, { fileCid, fileKey, fileName, fileSize: String(bytes.length) })
  })
}
