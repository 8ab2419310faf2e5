/*
 * Decides what the file tab shows: a notice, an error, a spinner, or the side bar with the routed
 * page. All of it derives from the global store, and only the failure of the last load is local
 * state. Missing data is loaded when the tab is open, and the store's change then renders the tab
 * anew.
 */
import { useEffect, useState } from 'react'
import { Route, Routes } from 'react-router'
import { ClassWorkspace } from '@pages/features/class-workspace'
import { fileTabPaths, LoadErrorEmpty } from '@pages/features/shared'
import { BindDeviceFirstNotice, NotUnitTeacherTip } from '@pages/features/teaching'
import { Transfer } from '@pages/features/transfers'
import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes, Spin } from '@pages/ui-kit'
import styles from './FileRoutes.module.css'
import { MyFile } from './my-files/MyFile'
import { FileSideBar } from './side-bar/FileSideBar'

/** The tab of the teacher's cloud files in the main window. */
export function FileRoutes() {
  // `isMember` has three states: undefined means not known yet, which counts as missing, while
  // false is a final answer.
  const { isBound, unitId, isMember, hasStorage, isOpen } = GlobalStore((state) => ({
    unitId: state.deviceBindInfo?.unitId,
    isBound: state.deviceIsBind(),
    isMember: state.userPermissionInfo.isUserInBindingShool,
    hasStorage: Boolean(state.storageUid) && state.rootDirs.length > 0,
    isOpen: state.currentMainTabKey === mainTabRoutes.file,
  }))
  // The app opens the storage as it starts. Where that failed, it is tried again whenever the teacher comes here.
  const isMissing = !hasStorage || isMember === undefined
  const [hasFailed, setFailed] = useState(false)
  // Asks only for what is missing. Parts already there, or a permission check without a unit, give
  // true, and a single false among the results marks the load as failed.
  function loadMissing() {
    const { initStorage, fetchUserPermissionInfo } = GlobalStore.get()
    void Promise.all([
      hasStorage || initStorage(),
      isMember !== undefined || !unitId || fetchUserPermissionInfo(unitId),
    ]).then((loaded) => setFailed(loaded.includes(false)))
  }
  useEffect(() => {
    // Coming back to the tab turns `isOpen` from false to true, which starts another try after a
    // failure.
    if (isOpen && isMissing) loadMissing()
    // eslint-disable-next-line react-hooks/exhaustive-deps -- what is missing is loaded together
  }, [isOpen, isMissing])
  useEffect(() => {
    if (isBound) void GlobalStore.get().fetchWorkspaceClasses()
  }, [isBound])

  // The order matters: an unbound device or a teacher from outside gets the notice at once, even
  // while the storage is still missing.
  if (!isBound) return <BindDeviceFirstNotice />
  if (isMember === false) return <NotUnitTeacherTip />
  // During a retry the error stays up until the load has finished, since `hasFailed` changes only
  // then.
  if (isMissing) return hasFailed ? <LoadErrorEmpty onClick={loadMissing} /> : <Spin />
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
