import { FaultBorder } from '@pages/fault-border'
import { FileRoutes } from '@pages/features/file-tab'
import { ClassChoiceSkeleton } from '@pages/features/teaching'
import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'
import { useCurrentWindow } from '@pages/window-system'
import { Freeze } from './Freeze'
import { TeachingManagement } from './TeachingManagement'

/** The page of the open tab. The cloud files stay as they were left. */
export function MainPage({ activeTab }: { activeTab: string }) {
  const { isLoading, hasAccount } = GlobalStore((state) => ({
    isLoading: state.initDataLoading,
    hasAccount: !state.isNoLoginMode(),
  }))
  if (isLoading) return <MainPageSkeleton />
  const isFileTab = activeTab === mainTabRoutes.file
  return (
    <>
      {activeTab === mainTabRoutes.instruction && (
        <FaultBorder>
          <TeachingManagement />
        </FaultBorder>
      )}
      {hasAccount && (
        <Freeze isFrozen={!isFileTab}>
          <FaultBorder>
            <FileRoutes />
          </FaultBorder>
        </Freeze>
      )}
    </>
  )
}

/** A window without a size has no room for it. */
function MainPageSkeleton() {
  const { currentWindow } = useCurrentWindow()
  return currentWindow?.getOptions().width ? <ClassChoiceSkeleton /> : null
}
