import { useCallback, useState } from 'react'
import { GlobalStore } from '@pages/stores/global'
import type { Breadcrumb } from './cloudFilesStore'
import { RootDirType } from './fileTypes'

/** The way to a folder: back along the given way when the folder lies on it, else one step further. */
export function goToFolder(breadcrumbs: Breadcrumb[], folder: Breadcrumb): Breadcrumb[] {
  const index = breadcrumbs.findIndex(({ key }) => key === folder.key)
  return index < 0 ? [...breadcrumbs, folder] : breadcrumbs.slice(0, index + 1)
}

export function useBreadcrumbs(initial: Breadcrumb[]) {
  const [breadcrumbs, setBreadcrumb] = useState(initial)
  const updateBreadcrumbs = useCallback(
    (folder: Breadcrumb) => setBreadcrumb((current) => goToFolder(current, folder)),
    [],
  )
  return { breadcrumbs, updateBreadcrumbs, setBreadcrumb }
}

/** The root of the teacher's own files. */
export function getMyFileRootBreadcrumb(): Breadcrumb[] {
  const root = GlobalStore.get().findRootDir(RootDirType.myfile)
  return root ? [{ label: root.dirName, key: root.dirUid }] : []
}
