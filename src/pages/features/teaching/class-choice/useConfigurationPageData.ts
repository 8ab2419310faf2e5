/*
 * Loads the data behind the choice of class and room and keeps the error text for the page. The
 * account and the binding are asked for together, because the later requests need the school's
 * unit from the binding. A boolean result then decides the error text and, if wanted, the toast.
 */
import { useState } from 'react'
import { miscCacheStore } from '@pages/features/shared'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'

export interface PageDataOptions {
  /** Tells the teacher how it went. */
  showToast: boolean
  withClass: boolean
}

/** Loads what the choice of class and room shows. `errorMsg` is empty while all is well. */
export function useConfigurationPageData() {
  const [errorMsg, setErrorMsg] = useState('')

  async function fetchPageData({ showToast, withClass }: PageDataOptions): Promise<void> {
    const { device, isNoLoginMode } = GlobalStore.get()
    // Nothing can be asked before the device id is known, so the page shows a waiting text and the
    // caller has to load again later.
    if (!device.deviceId) {
      showMessage({ msg: '应用正在初始化' })
      setErrorMsg('请稍等，很快就好')
      return
    }
    if (isNoLoginMode()) return
    if (await fetchTeacherAndSchool(withClass)) {
      setErrorMsg('')
      if (showToast) showMessage({ msg: '更新成功', type: 'success' })
    } else {
      setErrorMsg('网络异常，请稍后重试')
      if (showToast) showMessage({ msg: '更新失败', type: 'error' })
    }
  }

  return { fetchPageData, errorMsg }
}

/** Tells whether everything could be loaded. */
async function fetchTeacherAndSchool(withClass: boolean): Promise<boolean> {
  const store = GlobalStore.get()
  // Taken before the first wait, so that the check after it can tell whether the teacher changed
  // meanwhile.
  const isSameTeacher = store.followTeacher()
  void store.fetchUserIsManager()
  // A rejected account request becomes `false` here. Otherwise it would reject the whole group and
  // the binding would be lost with it.
  const [account, binding] = await Promise.all([
    store.fetchUserInfo(store.userInfo?.token ?? '').then(
      () => true,
      () => false,
    ),
    store.fetchBindingUnitInfo(),
  ])
  // Signing out in class shows this page for a moment.
  if (!binding || !isSameTeacher()) return false
  // A computer without a school is no error: old permissions are cleared, and the account alone
  // decides the result.
  if (!binding.unitId) {
    store.clearUserPermissionInfo()
    return account
  }

  const loaded = await Promise.all([
    account,
    store.fetchUserPermissionInfo(binding.unitId),
    store.fetchGroupInfo(),
    store.selectedGroupInfo && CrossTeachingStore.get().fetchWakeUpDevices(store.selectedGroupInfo.groupUid),
    withClass && store.fetchWorkspaceClasses(),
    withClass && miscCacheStore.get().fetchGroupingClassList(),
  ])
  return !loaded.includes(false)
}
