/*
 * Draws the courseware list from the state its caller holds: a spinner while it loads, then the
 * rows, or one of two empty pictures. A double-click on a name passes through one throttle for the
 * whole table and then either enters a folder through `next` or hands the item to the preview.
 * Only rows of type file carry the button that shares them.
 */
import { throttle } from 'lodash-es'
import { useMemo } from 'react'
import { DataTable, Empty, FileNameLabel, fileTableStyles, Spin, ToolIcon, useTableHeight } from '@pages/ui-kit'
import { type CloudFileItem, FileItemType } from '../../model'
import { useFilePreview, useMyFileActions } from '../../operations'
import { fileColumns, IconToolButton, RecordNameCell } from '../../views'
import type { useVxFileList } from './useVxFileList'

interface VxFileTableProps {
  files: ReturnType<typeof useVxFileList>
}

const doubleClickMs = 1000

/** The teacher's courseware. */
export function VxFileTable({ files }: VxFileTableProps) {
  // Loading is asked first, so that a list still on its way is not taken for an empty one.
  if (files.loading) return <Spin />
  // The rows are a component of their own because they call hooks, which must not stand behind
  // these early returns.
  if (files.resourceTableProps.dataSource.length > 0) return <VxFileRows files={files} />
  if (files.searchOptions.searchKey) return <Empty image="searchEmpty" desc="没有找到相应内容" />
  return <Empty image="fileEmpty" desc="暂无文件" />
}

function VxFileRows({ files }: VxFileTableProps) {
  const { tableHeight, tableWidth, setContainer } = useTableHeight()
  const { resourceTableProps, selectedResources, searchOptions, next } = files
  const { searchKey } = searchOptions
  const openItem = useOpenItem(next, Boolean(searchKey))
  return (
    <div ref={setContainer} className={fileTableStyles.fileTable} style={{ width: tableWidth, height: '100%' }}>
      <DataTable<CloudFileItem>
        {...resourceTableProps}
        rowKey="uid"
        columns={fileColumns({
          rows: resourceTableProps.dataSource,
          selectNum: selectedResources.length,
          isSearching: Boolean(searchKey),
          renderName: (item) => <VxFileNameCell item={item} searchText={searchKey} onOpen={() => openItem(item)} />,
        })}
        pagination={false}
        showSorterTooltip={false}
        scroll={{ y: tableHeight === 'auto' ? undefined : tableHeight }}
      />
    </div>
  )
}

/** Folders among search results can't be opened; the preview says so. */
function useOpenItem(next: (uid: string) => void, isSearching: boolean) {
  const { previewFile } = useFilePreview()
  // Only the first call of a burst runs, whichever rows are hit: of double-clicks at 0 and 600 ms
  // the second is dropped, not put off. The empty dependency list keeps one throttle across
  // renders. It can't go stale, as the work to do comes in as an argument and so knows the current
  // `next` and search.
  const limited = useMemo(() => throttle((open: () => void) => open(), doubleClickMs, { trailing: false }), [])
  return (item: CloudFileItem) =>
    limited(() => (item.type === FileItemType.folder && !isSearching ? next(item.uid) : void previewFile(item)))
}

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
