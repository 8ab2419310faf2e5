import { useEffect } from 'react'
import { Navigate, useParams } from 'react-router'
import { classWorkspaceStore } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'
import { ClassWorkspaceContent } from './ClassWorkspaceContent'

/** What a class and its teacher share: materials in one direction, homework in the other. */
export function ClassWorkspace() {
  const { id: classUid = '' } = useParams()
  const openUid = classWorkspaceStore((workspace) => workspace.classUid)
  const ownClasses = GlobalStore((state) => state.workspaceClasses)
  useEffect(() => {
    // Who leads to a class's homework has opened the class with that tab already.
    if (classWorkspaceStore.get().classUid === classUid) return
    classWorkspaceStore.get().clear()
    classWorkspaceStore.set({ classUid })
  }, [classUid])
  useEffect(() => classWorkspaceStore.get().clear, [])

  if (!ownClasses.some((clazz) => clazz.classUid === classUid)) return <Navigate to={mainTabRoutes.file} replace />
  return openUid === classUid && <ClassWorkspaceContent key={classUid} />
}
