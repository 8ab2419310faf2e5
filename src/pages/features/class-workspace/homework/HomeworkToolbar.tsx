import { FileSearchField } from '@pages/features/cloud-files'
import { classWorkspaceStore } from '@pages/files'
import { RefreshBtn, Space } from '@pages/ui-kit'
import { HomeworkSelectionToolbar } from './HomeworkSelectionToolbar'

export interface HomeworkToolbarProps {
  setSearchKey: (key: string) => void
  /** 1: the class itself is open. */
  deepLevel: number
}

/** Tools for the homework, or for what is selected of it. */
export function HomeworkToolbar({ setSearchKey, deepLevel }: HomeworkToolbarProps) {
  const { hasSelection, searchKey } = classWorkspaceStore((workspace) => ({
    hasSelection: workspace.selectedHomeworkResources.length > 0,
    searchKey: workspace.homeworkSearchOptions.searchKey,
  }))
  // Search results may lie anywhere below the class.
  if (hasSelection) return <HomeworkSelectionToolbar isClassLevel={deepLevel === 1 && !searchKey} />
  return (
    <Space size={16}>
      <RefreshBtn onClick={() => classWorkspaceStore.get().refreshHomeworkResources()} />
      <FileSearchField placeholder="搜索作业" searchKey={searchKey} onSearch={setSearchKey} />
    </Space>
  )
}
