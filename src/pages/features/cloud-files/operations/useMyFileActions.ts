import { useMemo } from 'react'
import { useNavigate } from 'react-router'
import { fileTabPaths } from '@pages/features/shared'
import { type Breadcrumb, getDirInfo, getFileInfo } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import * as downloads from './downloadItems'
import * as fileActions from './fileActions'
import * as nameEditing from './nameEditing'
import { selectNeedUploadFiles } from './uploads/selectNeedUploadFiles'

/** The way to the folder that holds the item. */
async function findWay(uid: string, isFolder: boolean): Promise<Breadcrumb[]> {
  const { dirUidPath, dirPath } = await (isFolder ? getDirInfo(uid) : getFileInfo(uid))
  const way = dirUidPath.map((key, index) => ({ key, label: dirPath[index] }))
  return isFolder ? way.slice(0, -1) : way
}

/** What the teacher can do with the items of the own files. */
export function useMyFileActions() {
  const navigate = useNavigate()
  return useMemo(() => {
    /** Opens the own files at the folder that holds the item. Fails when it is gone. */
    async function findLocation(uid: string, isFolder: boolean) {
      const breadcrumbs = await findWay(uid, isFolder)
      GlobalStore.get().toogleToCloudFileTab()
      await navigate(fileTabPaths.file, { state: { breadcrumbs } })
    }
    return { ...fileActions, ...nameEditing, ...downloads, selectNeedUploadFiles, findLocation }
  }, [navigate])
}
