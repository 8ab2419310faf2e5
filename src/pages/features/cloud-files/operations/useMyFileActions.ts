import { useMemo } from 'react'
import { useNavigate } from 'react-router'
import { fileTabPaths } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { createFileActions } from './createFileActions'
import { pageTools } from './pageTools'
import { createFileUploads } from './uploads/createFileUploads'

const { findWay, ...actions } = createFileActions(pageTools)
const { selectNeedUploadFiles, ...selection } = createFileUploads(pageTools)

/** Uploads of what the teacher chooses in a dialog of the system or drops on the page. */
export const fileUploadSelection = selection

export function useMyFileActions() {
  const navigate = useNavigate()
  return useMemo(() => {
    /** Opens the own files at the folder that holds the item. Fails when it is gone. */
    async function findLocation(uid: string, isFolder: boolean) {
      const breadcrumbs = await findWay(uid, isFolder)
      GlobalStore.get().toogleToCloudFileTab()
      await navigate(fileTabPaths.file, { state: { breadcrumbs } })
    }
    return { ...actions, selectNeedUploadFiles, findLocation }
  }, [navigate])
}
