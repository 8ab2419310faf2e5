import { randomUUID } from 'node:crypto'

/** `fileType` of a courseware document. */
export const coursewareType = 5

export interface StoredFile {
  cid: string
  /** Key in the object storage. */
  key: string
  size: number
  fileType: number
  courseware?: { vxFileUid: string; version: string }
}

/** A file when it has `file`, else a folder. Roots have no parent. */
export interface CloudNode {
  uid: string
  name: string
  parent?: string
  /** Seconds since 1970. */
  updateTime: number
  file?: StoredFile
  dirType?: string
  /** Whose homework this is. */
  studentUid?: string
}

export interface Share {
  shareRecordUid: string
  itemUid: string
  classUid: string
}

export interface FileRecords {
  nodes: CloudNode[]
  shares: Share[]
}

export interface NewFile {
  fileCid: string
  fileKey: string
  fileName: string
  fileSize: string
}

/** A folder to be made, with everything in it. */
export interface NewFolder {
  dirName: string
  fileItems: NewFile[]
  dirNestedItems: NewFolder[]
}

const now = () => Math.floor(Date.now() / 1000)

/** The teacher's folders and files. Changes go straight to the records given. */
export class FileTree {
  constructor(private readonly records: FileRecords) {}

  find(uid: string) {
    return this.records.nodes.find((node) => node.uid === uid)
  }

  root(dirType: string) {
    return this.records.nodes.find((node) => !node.parent && node.dirType === dirType)!
  }

  roots() {
    return this.records.nodes.filter((node) => !node.parent)
  }

  children(uid: string) {
    return this.records.nodes.filter((node) => node.parent === uid)
  }

  below(uid: string): CloudNode[] {
    return this.children(uid).flatMap((node) => [node, ...this.below(node.uid)])
  }

  /** From the root down to the folder, the folder included. */
  path(uid?: string): CloudNode[] {
    const node = uid ? this.find(uid) : undefined
    return node ? [...this.path(node.parent), node] : []
  }

  add(node: Omit<CloudNode, 'uid' | 'updateTime'>) {
    const added = { ...node, uid: randomUUID(), updateTime: now() }
    this.records.nodes.push(added)
    return added
  }

  addFile(parent: string, { fileCid, fileKey, fileName, fileSize }: NewFile, more: Partial<CloudNode> = {}) {
    const file = { cid: fileCid, key: fileKey, size: Number(fileSize), fileType: 0 }
    return this.add({ parent, name: fileName, file, ...more })
  }

  addFolder(parent: string, { dirName, fileItems, dirNestedItems }: NewFolder): CloudNode {
    const folder = this.add({ parent, name: dirName })
    for (const file of fileItems) this.addFile(folder.uid, file)
    for (const inner of dirNestedItems) this.addFolder(folder.uid, inner)
    return folder
  }

  change(uid: string, change: Partial<CloudNode>) {
    const node = this.find(uid)
    if (node) Object.assign(node, change, { updateTime: now() })
  }

  remove(uids: string[]) {
    const gone = new Set(uids.flatMap((uid) => [uid, ...this.below(uid).map((node) => node.uid)]))
    this.records.nodes = this.records.nodes.filter((node) => !gone.has(node.uid))
    this.records.shares = this.records.shares.filter((share) => !gone.has(share.itemUid))
  }

  /** With `replace` the items end up shared with exactly these classes. */
  share(itemUids: string[], classUids: string[], { replace = false } = {}) {
    if (replace) this.unshare((share) => itemUids.includes(share.itemUid))
    for (const itemUid of itemUids) {
      for (const classUid of classUids) {
        const isShared = this.records.shares.some((share) => share.itemUid === itemUid && share.classUid === classUid)
        if (!isShared) this.records.shares.push({ shareRecordUid: randomUUID(), itemUid, classUid })
      }
    }
  }

  unshare(isMeant: (share: Share) => boolean) {
    this.records.shares = this.records.shares.filter((share) => !isMeant(share))
  }

  sharedWith(classUid: string) {
    return this.records.shares.filter((share) => share.classUid === classUid)
  }

  classesOf(itemUid: string) {
    return this.records.shares.filter((share) => share.itemUid === itemUid).map((share) => share.classUid)
  }
}
