/*
 * Switches the toolbar by selection: with rows selected it offers only sharing, otherwise refresh
 * and search, both of which make useVxFileList load again.
 */
import { FileSearchField, useMyFileActions } from '@pages/features/cloud-files'
import { cloudFilesStore } from '@pages/files'
import { Button, RefreshBtn, Space } from '@pages/ui-kit'
import type { useVxFileList } from './useVxFileList'

/** Tools for the courseware, or for what is selected of it. */
export function VxFileOprTool({ files }: { files: ReturnType<typeof useVxFileList> }) {
  const { shareFile } = useMyFileActions()
  if (files.selectedResources.length > 0) {
    // `shareFile` gets no files here, unlike in the table's rows, where the button passes its own
    // item.
    return (
      <Button type="text" onClick={() => shareFile()}>
        下发资料
      </Button>
    )
  }
  return (
    <Space size={16}>
      <RefreshBtn onClick={() => cloudFilesStore.get().refreshVxResources()} />
      <FileSearchField
        placeholder="搜索我的课件"
        searchKey={files.searchOptions.searchKey}
        onSearch={files.setSearchKey}
      />
    </Space>
  )
}
