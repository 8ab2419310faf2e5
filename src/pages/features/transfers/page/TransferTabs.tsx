import type { ReactNode } from 'react'
import { TransferTab, transferRecordsStore } from '@pages/features/cloud-files'
import { fileTableStyles, Tab } from '@pages/ui-kit'
import { DownloadBatchToolbar, UploadBatchToolbar } from './BatchToolbar'
import { ClearRecordsButton } from './ClearRecordsButton'

interface TransferTabsProps {
  items: { key: TransferTab; label: string; children: ReactNode }[]
  className?: string
}

/** Lists of transfers, with tools for what is selected in the open one. */
export function TransferTabs({ items, className }: TransferTabsProps) {
  const currentTab = transferRecordsStore((state) => state.currentTab)
  return (
    <Tab
      className={`${fileTableStyles.fileTab} ${className ?? ''}`}
      activeKey={currentTab}
      onChange={(tab) => transferRecordsStore.set({ currentTab: tab as TransferTab })}
      tabBarExtraContent={<SubTool tab={currentTab} />}
      destroyOnHidden
      items={items}
    />
  )
}

function SubTool({ tab }: { tab: TransferTab }) {
  if (tab === TransferTab.upload) return <UploadBatchToolbar />
  return tab === TransferTab.download ? <DownloadBatchToolbar /> : <ClearRecordsButton />
}
