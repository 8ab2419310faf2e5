import { classWorkspaceStore, FileItemType, RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { FileKind } from '@pages/ui-kit'

/** The class whose workspace is open. */
export function getWorkspaceClass() {
  const { classUid } = classWorkspaceStore.get()
  return GlobalStore.get().workspaceClasses.find((clazz) => clazz.classUid === classUid)
}

/** All homework of that class as a row of a file table. */
export function workspaceRootFolder(name?: string) {
  const { classUid = '', className = '' } = getWorkspaceClass() ?? {}
  return {
    name: name ?? className,
    uid: classUid,
    dirInfoResp: {
      dirName: className,
      dirType: RootDirType.work,
      dirUid: classUid,
      dirPath: [],
      dirCount: 0,
      dirUidPath: [],
    },
    ext: FileKind.folder,
    type: FileItemType.folder,
  }
}

/** The class of the open workspace is being taught. */
export function useIsWorkspaceClassInClass(): boolean {
  const taughtUid = GlobalStore(({ inClassInfo }) => inClassInfo?.classInfo.classUid)
  const classUid = classWorkspaceStore((state) => state.classUid)
  return taughtUid !== undefined && taughtUid === classUid
}
