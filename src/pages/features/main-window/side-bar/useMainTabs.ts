import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'
import type { MainTab } from './MainTabMenu'

const teaching: MainTab = { title: '授课', key: mainTabRoutes.instruction, iconName: 'teaching' }
const cloudFiles: MainTab = {
  title: '云文件',
  key: mainTabRoutes.file,
  iconName: 'preparing',
  mervikKey: 'click_cloud_files',
}

/** Cloud files belong to an account. */
export function useMainTabs() {
  const { isNoLoginMode, currentMainTabKey } = GlobalStore((state) => ({
    isNoLoginMode: state.isNoLoginMode(),
    currentMainTabKey: state.currentMainTabKey,
  }))
  return {
    items: isNoLoginMode ? [teaching] : [teaching, cloudFiles],
    activeKey: currentMainTabKey || mainTabRoutes.instruction,
    onActiveChange: (key: string) => GlobalStore.set({ currentMainTabKey: key }),
  }
}
