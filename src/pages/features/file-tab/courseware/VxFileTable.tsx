/*
 * Renders the courseware list from the state of useVxFileList, which the parent passes in so that
 * table and toolbar share it. VxFileTable picks between spinner, error, rows and empty notices;
 * VxFileRows adds the columns. A double click on a name goes through the open limit and then
 * either enters the folder or opens a preview.
 */
import {
  fileColumns,
  FileTable,
  IconToolButton,
  RecordNameCell,
  useFilePreview,
  useMyFileActions,
  useOpenLimit,
} from '@pages/features/cloud-files'
import { LoadErrorEmpty } from '@pages/features/shared'
import { type CloudFileItem, cloudFilesStore, FileItemType } from '@pages/files'
import { Empty, FileNameLabel, Spin, ToolIcon } from '@pages/ui-kit'
import type { useVxFileList } from './useVxFileList'

interface VxFileTableProps {
  files: ReturnType<typeof useVxFileList>
}

/** The teacher's courseware. */
export function VxFileTable({ files }: VxFileTableProps) {
  // True only before the first answer; a later refresh keeps the old rows in view.
  if (files.loading) return <Spin />
  // Set only when there are no rows to show, so a failed refresh doesn't hide the list.
  if (files.hasFailed) return <LoadErrorEmpty onClick={cloudFilesStore.get().refreshVxResources} />
  if (files.resourceTableProps.dataSource.length > 0) return <VxFileRows files={files} />
  // Reached only with no rows, where the search text tells a search without hits from an empty
  // folder.
  if (files.searchOptions.searchKey) return <Empty image="searchEmpty" desc="没有找到相应内容" />
  return <Empty image="fileEmpty" desc="暂无文件" />
}

function VxFileRows({ files }: VxFileTableProps) {
  const { resourceTableProps, selectedResources, searchOptions, next } = files
  const { searchKey } = searchOptions
  const openItem = useOpenItem(next, Boolean(searchKey))
  return (
    <FileTable<CloudFileItem>
      {...resourceTableProps}
      columns={fileColumns({
        rows: resourceTableProps.dataSource,
        selectNum: selectedResources.length,
        isSearching: Boolean(searchKey),
        renderName: (item) => <VxFileNameCell item={item} searchText={searchKey} onOpen={() => openItem(item)} />,
      })}
    />
  )
}

/** Folders among search results can't be opened; the preview says so. */
function useOpenItem(next: (uid: string) => void, isSearching: boolean) {
  const { previewFile } = useFilePreview()
  const limited = useOpenLimit()
  // Without a search, a folder goes to `next` and a file to the preview; during a search both go
  // to the preview. `limited` gets the uid, so the limit applies per item.
  return (item: CloudFileItem) =>
    limited(item.uid, () =>
      item.type === FileItemType.folder && !isSearching ? next(item.uid) : void previewFile(item),
    )
}

/**
 * The share button passes just this row, whatever is selected in the table, and folders have none.
 */
function VxFileNameCell(props: { item: CloudFileItem; searchText?: string; onOpen: () => void }) {
  const { item, searchText, onOpen } = props
  const { shareFile } = useMyFileActions()
  return (
    <RecordNameCell
      onDoubleClick={onOpen}
      left={<FileNameLabel name={item.name} extIcon={item.ext} searchText={searchText} />}
      right={
        item.type === FileItemType.file && (
          <IconToolButton title="下发" onClick={() => shareFile([item])}>
            <ToolIcon name="paper-plane-tilt" />
          </IconToolButton>
        )
      }
    />
  )
}
