import type { Routes } from '../../frame/routes'
import { listCourseware } from '../files/coursewareList'
import { type CloudNode, coursewareType, type FileTree, type NewFile, type NewFolder } from '../files/fileTree'
import { folderInfo, listed } from '../files/listing'
import { GatewayFailure } from './gateway'

export const storageUid = 'storage-1'
const storageBytes = 20 * 2 ** 30

/** The teacher's cloud files: folders, files, their uploads and where they may be seen. */
export function fileRoutes(tree: FileTree): Routes {
  const folder = (uid: string) => {
    const node = tree.find(uid)
    if (!node || node.file) throw new GatewayFailure('040204', '文件夹不存在')
    return node
  }
  const file = (uid: string) => {
    const node = tree.find(uid)
    if (!node?.file) throw new GatewayFailure('040203', '文件不存在')
    return node
  }
  const filesBelow = (uids: string[], origin: string) =>
    uids
      .flatMap((uid) => tree.below(folder(uid).uid))
      .filter((node) => node.file)
      .map((node) => listed(tree, node, origin).fileInfoResp)

  return {
    'POST /teaching/file/v1/storage/init': () => ({ storageUid }),
    'GET /teaching/file/v1/storage/enough': ({ query }) => {
      const used = tree.roots().reduce((sum, root) => sum + Number(folderInfo(tree, root).fileSize), 0)
      return used + Number(query.storageFileSize) <= storageBytes
    },
    'GET /teaching/file/dir/v1/storage/:storage/dir': () =>
      tree.roots().map(({ uid, name, dirType }) => ({ dirUid: uid, dirName: name, dirType })),

    'POST /teaching/file/v1/file/and/dir/info': ({ body: { dirUid, searchKey }, origin }) => {
      const key = searchKey?.toLowerCase()
      const nodes = key
        ? tree.below(dirUid).filter(({ name }) => name.toLowerCase().includes(key))
        : tree.children(dirUid)
      return nodes.map((node) => listed(tree, node, origin))
    },
    'GET /teaching/file/dir/v1/dir/:dir': ({ params }) => folderInfo(tree, folder(params.dir)),
    'GET /teaching/file/dir/v1/dir/:dir/subdir/info': ({ params }) => {
      const folders = (uid: string) => tree.children(uid).filter((node) => !node.file)
      return folders(params.dir).map(({ uid, name }) => ({ dirUid: uid, dirName: name, dirCount: folders(uid).length }))
    },
    'GET /teaching/file/v1/dir/:dir/file/all': ({ params, origin }) => filesBelow([params.dir], origin),
    'POST /teaching/file/v1/dirs/file': ({ body, origin }) => filesBelow(body.dirUids, origin),
    'GET /teaching/file/v1/file/:file/info': ({ params, origin }) =>
      listed(tree, file(params.file), origin).fileInfoResp,
    'GET /teaching/file/v1/file/preview/url': ({ query, origin }) => `${origin}/preview/${file(query.fileUid).uid}`,

    'POST /teaching/file/v1/dir/child/name/check': ({ body: { fileNames = [], dirNames = [], dirUid }, origin }) =>
      tree
        .children(dirUid)
        .filter((node) => (node.file ? fileNames : dirNames).includes(node.name))
        .map((node) => listed(tree, node, origin)),
    'POST /teaching/file/dir/v1/dir': ({ body }) => {
      tree.add({ name: body.dirName, parent: folder(body.parentDirUid).uid })
    },
    'PUT /teaching/file/v1/file': ({ body }) => tree.change(body.fileUid, { name: body.fileName }),
    'PUT /teaching/file/dir/v1/dir': ({ body }) => tree.change(body.dirUid, { name: body.dirName }),
    'PUT /teaching/file/v1/file/and/dir/location': ({ body: { fileUids = [], dirUids = [], newDirUid } }) => {
      const target = tree.path(folder(newDirUid).uid).map((node) => node.uid)
      if (dirUids.some((uid: string) => target.includes(uid)))
        throw new GatewayFailure('040206', '不能移动到自身的文件夹中')
      for (const uid of [...fileUids, ...dirUids]) tree.change(uid, { parent: newDirUid })
    },
    'DELETE /teaching/file/v1/file/and/dir': ({ body: { fileUids = [], dirUids = [] } }) =>
      tree.remove([...fileUids, ...dirUids]),

    'POST /teaching/file/v1/dir/file/nested': ({ body }) => addUploaded(tree, folder(body.parentDirUid), body),
    'POST /teaching/file/v1/dir/file/and/share/nested': ({ body }) => {
      const uids = addUploaded(tree, folder(body.parentDirUid), body)
      tree.share(uids, [body.classUid])
      return uids
    },
  }
}

/** Gives the new items in the order of the request, files first. */
function addUploaded(tree: FileTree, parent: CloudNode, items: { fileItems: NewFile[]; dirNestedItems: NewFolder[] }) {
  return [
    ...items.fileItems.map((file) => tree.addFile(parent.uid, file).uid),
    ...items.dirNestedItems.map((folder) => tree.addFolder(parent.uid, folder).uid),
  ]
}

/** What classes get to see of the teacher's files. */
export const shareRoutes = (tree: FileTree): Routes => ({
  'POST /teaching/file/share/v1/share/record': ({
    body: { fileUids = [], dirUids = [], classUids, initFileAllShareRecord },
  }) => tree.share([...fileUids, ...dirUids], classUids, { replace: initFileAllShareRecord }),
  'DELETE /teaching/file/share/v1/share/record': ({ body }) =>
    tree.unshare((share) => body.shareRecordUids.includes(share.shareRecordUid)),
  'DELETE /teaching/file/share/v1/share/record/all': ({ body: { fileUids = [], dirUids = [] } }) =>
    tree.unshare((share) => [...fileUids, ...dirUids].includes(share.itemUid)),
  'GET /teaching/file/share/v1/class/share/record': ({ query, origin }) =>
    tree.sharedWith(query.classUid).map(({ shareRecordUid, itemUid }) => ({
      shareRecordUid,
      ...listed(tree, tree.find(itemUid)!, origin),
    })),
})

/** Courseware documents, which the courseware service keeps and the teacher's files only name. */
export const coursewareFileRoutes = (tree: FileTree, findService: () => string | undefined): Routes => ({
  'GET /teaching/vx/file/v1/vx/file/exist': () => true,
  'POST /teaching/vx/file/v1/file/info': async ({ body: { searchKey = '', index = 1, pageSize = 100 } }) => ({
    content: (await listCourseware(findService()))
      .filter(({ name }) => name.toLowerCase().includes(searchKey.toLowerCase()))
      .slice((index - 1) * pageSize, index * pageSize)
      .map(({ uid, cid, name, size, updateTime }) => ({
        type: 1,
        updateTime,
        fileInfoResp: {
          fileUid: uid,
          fileCid: cid,
          fileName: name,
          fileType: coursewareType,
          fileSize: String(size),
          // Without a version it opens in its newest.
          extraContent: JSON.stringify({ vxFileUid: cid }),
          dirPath: [],
          shareClassUids: [],
          shareStudentUids: [],
        },
      })),
  }),
  'POST /teaching/vx/file/v1/file': ({ body: { dirUid, vxFileItems, classUids } }) => {
    for (const { vxFileName, vxFileSize, version, vxFileUid } of vxFileItems) {
      const file = {
        cid: vxFileUid,
        key: '',
        size: Number(vxFileSize),
        fileType: coursewareType,
        courseware: { vxFileUid, version },
      }
      tree.share([tree.add({ name: vxFileName, parent: dirUid, file }).uid], classUids)
    }
  },
})
