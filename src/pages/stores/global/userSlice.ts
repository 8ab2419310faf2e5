import { AppUserMode } from '@pages/classroom'
import { followTeacher, noteSignOut } from './followTeacher'
import type { Slice } from './globalStoreTools'
import { AccountError, readAccount } from './readAccount'
import type { UserActions, UserState } from './types'

export const userSlice: Slice<UserState & UserActions> = (store, { gateway, accountUrl }) => ({
  userInfo: null,
  showLoginPanel: false,
  showFileTransferModal: false,
  initDataLoading: false,
  userPermissionInfo: {},
  currentMainTabKey: '',
  userLeadingTagsMapWithDevice: {},

  isLoginMode: () => store.get().appUserMode === AppUserMode.login,
  isNoLoginMode: () => store.get().appUserMode === AppUserMode.noLogin,
  setNoLoginMode: () => store.set({ appUserMode: AppUserMode.noLogin }),
  clearAppUseMode: () => store.set({ appUserMode: null }),

  async fetchUserInfo(token) {
    const isCurrent = followTeacher(store)
    try {
      const userInfo = await readAccount(accountUrl, token)
      if (isCurrent()) store.set({ userInfo })
    } catch (error) {
      if (error instanceof AccountError && error.isTokenInvalid && isCurrent()) store.get().cleanUserInfo()
      throw error
    }
  },
  followTeacher: () => followTeacher(store),
  updateUserInfo: (userInfo) => store.set({ userInfo }),
  cleanUserInfo() {
    noteSignOut(store)
    store.set({ userInfo: null, userIsManager: null, userManageUnitList: [], userPermissionInfo: {} })
  },

  async fetchUserIsManager() {
    const isCurrent = followTeacher(store)
    try {
      const userManageUnitList = await gateway.get<{ unitId: string }[]>(
        '/quendal-gateway/unit/common/v1/user/manager/units',
        null,
        { expects: 'list' },
      )
      const { userInfo, deviceBindInfo } = store.get()
      if (!userInfo || !deviceBindInfo || !isCurrent()) return true
      const userIsManager = userManageUnitList.some(({ unitId }) => unitId === deviceBindInfo.unitId)
      store.set({ userManageUnitList, userIsManager })
      return true
    } catch {
      return false
    }
  },
  async fetchUserPermissionInfo(unitId) {
    const isCurrent = followTeacher(store)
    const unit = `/quendal-gateway/unit/common/v1/unit/${unitId}`
    const [studentCount, membership] = await Promise.allSettled([
      gateway.get<number>(`${unit}/student/num`),
      gateway.get<boolean>(`${unit}/user/exist`, null, { expects: 'boolean' }),
    ])
    if (!isCurrent()) return false
    store.set((draft) => {
      const known = draft.userPermissionInfo
      if (studentCount.status === 'fulfilled') known.schoolStudentNum = studentCount.value
      if (membership.status === 'fulfilled') known.isUserInBindingShool = membership.value
    })
    return studentCount.status === 'fulfilled' && membership.status === 'fulfilled'
  },
  clearUserPermissionInfo: () => store.set({ userPermissionInfo: {} }),

  getUserLeadingTagsWithDevice() {
    const { userInfo, userLeadingTagsMapWithDevice } = store.get()
    return userInfo ? userLeadingTagsMapWithDevice[userInfo.userId] : undefined
  },
  clearFirstManageTeachingClassesTag() {
    const { userInfo } = store.get()
    if (!userInfo) return
    store.set((draft) => {
      draft.userLeadingTagsMapWithDevice[userInfo.userId] = { firstManageTeachingClasses: true }
    })
  },

  toggleLoginPanel: (showLoginPanel) => store.set({ showLoginPanel }),
  toggleFileTransferModal: (showFileTransferModal) => store.set({ showFileTransferModal }),
  toogleToCloudFileTab: () => store.set({ currentMainTabKey: '/file' }),
})
