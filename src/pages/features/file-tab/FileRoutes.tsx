import { useEffect } from 'react'
import { Route, Routes } from 'react-router'
import { ClassWorkspace } from '@pages/features/class-workspace'
import { fileTabPaths } from '@pages/features/shared'
import { BindDeviceFirstNotice, NotUnitTeacherTip } from '@pages/features/teaching'
import { Transfer } from '@pages/features/transfers'
import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'
import styles from './FileRoutes.module.css'
import { MyFile } from './my-files/MyFile'
import { FileSideBar } from './side-bar/FileSideBar'

/** The tab of the teacher's cloud files in the main window. */
export function FileRoutes() {
  const { isBound, isMember, hasStorage, isOpen } = GlobalStore((state) => ({
    isBound: state.deviceIsBind(),
    isMember: state.userPermissionInfo.isUserInBindingShool,
    hasStorage: Boolean(state.storageUid) && state.rootDirs.length > 0,
    isOpen: state.currentMainTabKey === mainTabRoutes.file,
  }))
  // The app opens the storage as it starts. Where that failed, it is tried again whenever the teacher comes here.
  useEffect(() => {
    if (isOpen && !hasStorage) void GlobalStore.get().initStorage()
  }, [isOpen, hasStorage])
  useEffect(() => {
    if (isBound) void GlobalStore.get().fetchWorkspaceClasses()
  }, [isBound])

  if (!isBound) return <BindDeviceFirstNotice />
  if (!isMember) return <NotUnitTeacherTip />
  if (!hasStorage) return null
  return (
    <div className={styles.tab}>
      <FileSideBar />
      <div className={styles.page}>
        <Routes>
          <Route path={fileTabPaths.transfer} element={<Transfer />} />
          <Route path={`${fileTabPaths.classWorkspace}/:id`} element={<ClassWorkspace />} />
          <Route path="*" element={<MyFile />} />
        </Routes>
      </div>
    </div>
  )
}
