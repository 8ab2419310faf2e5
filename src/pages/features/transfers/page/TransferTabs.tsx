/*
 * Draws the tabs and the tools beside them, both following currentTab in the store. A click on a
 * tab only sets that value, and the new state then decides which list is mounted and which tools
 * appear. Since the tab is kept in the store, code outside the component can choose it beforehand.
 */
import type { ReactNode } from 'react'
import { FileTabs } from '@pages/features/cloud-files'
import { transferRecordsStore, TransferTab } from '@pages/files'
import { DownloadBatchToolbar, UploadBatchToolbar } from './BatchToolbar'
import { ClearRecordsButton } from './ClearRecordsButton'
import styles from './TransferPage.module.css'

interface TransferTabsProps {
  lists: { key: TransferTab; label: string; list: ReactNode }[]
}

/** Lists of transfers, with tools for what is selected in the open one. */
export function TransferTabs({ lists }: TransferTabsProps) {
  const currentTab = transferRecordsStore((state) => state.currentTab)
  return (
    <FileTabs<TransferTab>
      activeKey={currentTab}
      onChange={(tab) => transferRecordsStore.set({ currentTab: tab })}
      tools={<SubTool tab={currentTab} />}
      items={lists.map(({ key, label, list }) => ({
        key,
        label,
        // A list that isn't shown doesn't follow its transfers.
        children: key === currentTab && <div className={styles.pane}>{list}</div>,
      }))}
    />
  )
}

/**
 * Each tab but upload and download gets the button that clears records, so a new kind of tab would
 * get it too.
 */
function SubTool({ tab }: { tab: TransferTab }) {
  if (tab === TransferTab.upload) return <UploadBatchToolbar />
  return tab === TransferTab.download ? <DownloadBatchToolbar /> : <ClearRecordsButton />
}
