import type { ReactNode } from 'react'
import { GlobalStore } from '@pages/stores/global'
import { DragArea, NoDragArea } from '@pages/window-system'
import styles from './MainSideBar.module.css'
import { SettingDropMenu } from './SettingDropMenu'

export function MainSideBar({ children }: { children: ReactNode }) {
  const isLoading = GlobalStore((state) => state.initDataLoading)
  if (isLoading) return <SideBarSkeleton />
  return (
    <DragArea dragWay="native" className={styles.bar}>
      <NoDragArea>{children}</NoDragArea>
      <NoDragArea>
        <SettingDropMenu />
      </NoDragArea>
    </DragArea>
  )
}

const SideBarSkeleton = () => (
  <div className={styles.bar}>
    <div className={styles.blocks}>
      {[1, 2, 3].map((tab) => (
        <div key={tab} className={styles.tabBlock}>
          <i className={styles.iconBlock} />
          <i className={styles.titleBlock} />
        </div>
      ))}
    </div>
    <i className={styles.iconBlock} />
  </div>
)
