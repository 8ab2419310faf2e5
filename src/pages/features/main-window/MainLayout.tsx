import { FaultBorder, ToolBorders } from '@pages/fault-border'
import { ForceUpdateWatcher } from '@pages/features/update'
import { DeviceBindModal, WorkspaceClassesEditModal } from '@pages/features/teaching'
import { closeFullscreenPreview } from '@pages/features/teaching/devices'
import { ThumbnailScreensView } from '@pages/features/teaching/in-class'
import { FileTransferRecord } from '@pages/features/transfers'
import { getDragWay, GlobalStore } from '@pages/stores/global'
import { joinClasses, Layout, LogoHeader } from '@pages/ui-kit'
import styles from './MainLayout.module.css'
import { MainPage } from './MainPage'
import { MainSideBar } from './side-bar/MainSideBar'
import { MainTabMenu } from './side-bar/MainTabMenu'
import { useMainTabs } from './side-bar/useMainTabs'
import { useHiddenWithoutTeacher } from './useHiddenWithoutTeacher'
import { UserAvatarMenu } from './user-menu/UserAvatarMenu'

/** The frame around the tabs. Without a teacher there is nothing to show. */
export function MainLayout() {
  const { hasTeacher, hasAccount, isScreenOpen } = GlobalStore((state) => ({
    hasTeacher: state.isNoLoginMode() || Boolean(state.userInfo),
    hasAccount: !state.isNoLoginMode(),
    isScreenOpen: state.thumbnailScreens.length > 0,
  }))
  const tabs = useMainTabs()
  useHiddenWithoutTeacher(hasTeacher)

  if (!hasTeacher) return null
  return (
    <div className={styles.window}>
      {!isScreenOpen && (
        <Layout.Toolbar
          dragWay={getDragWay()}
          closeMode="hide"
          canMaximize
          left={<LogoHeader />}
          toolGap={16}
          right={
            <ToolBorders>
              <UserAvatarMenu />
              {hasAccount && <FileTransferRecord />}
            </ToolBorders>
          }
        />
      )}
      <div className={joinClasses(styles.tabs, isScreenOpen && styles.covered)}>
        <MainSideBar>
          <MainTabMenu {...tabs} />
        </MainSideBar>
        <main className={styles.sheet}>
          <MainPage activeTab={tabs.activeKey} />
        </main>
      </div>
      <FaultBorder onFault={closeFullscreenPreview} resetKey={isScreenOpen}>
        <ThumbnailScreensView />
      </FaultBorder>
      <ForceUpdateWatcher />
      <OpenDialogs />
    </div>
  )
}

const closeDialogs = () => GlobalStore.set({ workspaceClassesEditModalVisible: false, deviceBindModalVisible: false })

/** Dialogs that every tab can open. */
function OpenDialogs() {
  const { editsClasses, bindsDevice, closeClasses } = GlobalStore((state) => ({
    editsClasses: state.workspaceClassesEditModalVisible,
    bindsDevice: state.deviceBindModalVisible,
    closeClasses: state.toggleWorkspaceClassesEditModalVisible,
  }))
  return (
    <FaultBorder onFault={closeDialogs} resetKey={editsClasses || bindsDevice}>
      {editsClasses && <WorkspaceClassesEditModal onCancel={() => closeClasses(false)} />}
      {bindsDevice && <DeviceBindModal />}
    </FaultBorder>
  )
}
