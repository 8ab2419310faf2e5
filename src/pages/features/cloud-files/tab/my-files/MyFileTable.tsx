/*
 * Draws a list of files inside an area that also takes files dropped for upload. `MyFileTable`
 * holds the drop area, `Content` chooses between spinner, rows and empty pictures, and `FileRows`
 * builds the columns and decides what a double-click does. A search key changes the rows
 * throughout: columns get narrower, one for the parent folder joins them, and folders are located
 * instead of entered. A folder that is just being made is a row like the others, marked by
 * `isAdd`, for which sorting and filtering make exceptions.
 */
import type { TableProps } from 'antd'
import dayjs from 'dayjs'
import { throttle } from 'lodash-es'
import { useCallback, useEffect, useMemo } from 'react'
import { TransferNotice } from '@pages/features/transfers'
import { DataTable, Empty, FileKind, FileNameLabel, fileTableStyles, Spin, useTableHeight } from '@pages/ui-kit'
import {
  type CloudFileItem,
  cloudFilesStore,
  compareFileName,
  FileItemType,
  formatFileSize,
  getFileKindLabel,
  getTypeFilters,
  selectionLabel,
  showFileToast,
  useUploadSuccess,
} from '../../model'
import { fileUploadSelection, useFilePreview, useMyFileActions } from '../../operations'
import { useFileDrop } from '../../views'
import { FileDragArea } from './FileDragArea'
import { MyFileEmpty } from './MyFileEmpty'
import { MyFileNameCell } from './MyFileNameCell'
import styles from './MyFileTable.module.css'
import { MyFileTableRow } from './MyFileTableRow'

interface MyFileTableProps {
  /** Opens a folder of the list. */
  next: (uid: string) => void
  tableProps: Pick<TableProps<CloudFileItem>, 'dataSource' | 'rowSelection'>
  selectNum: number
  searchKey?: string
  loading: boolean
  /** 1: the root folder. */
  deepLevel: number
}

/**
 * Read once when the module loads, so the store must hold this function from the start. Like
 * `dropFiles`, it stays the same function on every render.
 */
const { refreshResources } = cloudFilesStore.get()
const dropFiles = (files: File[]) => void fileUploadSelection.dragUploadFiles(files)
const doubleClickMs = 1000

export function MyFileTable(props: MyFileTableProps) {
  // The drop area is set outside `Content`, so its element stays in place while spinner, rows and
  // empty pictures replace one another.
  const { setContainer } = useFileDrop(dropFiles)
  useUploadSuccess(refreshResources)
  return (
    <div ref={setContainer} className={styles.area}>
      <FileDragArea>
        <Content {...props} />
      </FileDragArea>
    </div>
  )
}

function Content(props: MyFileTableProps) {
  const { tableProps, searchKey, loading, deepLevel } = props
  if (loading) return <Spin />
  if (tableProps.dataSource?.length)
    return (
      <>
        <TransferNotice />
        <FileRows {...props} />
      </>
    )
  // The search is asked before the level: a search without results in the root folder must not
  // look like an empty root folder.
  if (searchKey) return <Empty image="searchEmpty" desc="没有找到相应内容" />
  return deepLevel === 1 ? <MyFileEmpty /> : <Empty image="fileEmpty" desc="暂无文件" />
}

function FileRows({ tableProps, selectNum, searchKey, next }: MyFileTableProps) {
  const { tableHeight, tableWidth, setContainer, updateTableHeight } = useTableHeight()
  const hasNotice = cloudFilesStore(({ notices }) => notices.length > 0)
  // The notice stands above the table and takes room from it, so the height is measured again when
  // the notice comes or goes. The effect doesn't read `hasNotice`; it is listed only to set the
  // effect off.
  useEffect(updateTableHeight, [updateTableHeight, hasNotice])
  const { findLocation } = useMyFileActions()
  const { previewFile } = useFilePreview()
  // `Content` draws the rows only for a list that isn't empty, so the data is there.
  const rows = tableProps.dataSource!

  // A failure ends here in a toast, which is why callers can drop the promise.
  const showLocation = useCallback(
    (uid: string, isFolder: boolean) => findLocation(uid, isFolder).catch(() => showFileToast({ msg: '打开失败' })),
    [findLocation],
  )
  const openItem = useMemo(() => {
    function open(item: CloudFileItem) {
      // A row whose name is being edited opens nothing, so a double-click in it can't lead away
      // from the unfinished name.
      if (item.edit) return
      if (item.type === FileItemType.file) return void previewFile(item)
      // A folder among search results is shown where it lies; files have already gone to the
      // preview, searching or not.
      if (searchKey) return void showLocation(item.uid, true)
      next(item.uid)
    }
    // Without the memo each render would bring a fresh throttle, and a second double-click after
    // 400 ms could pass. When a dependency changes, such as the search key, a new throttle does
    // start and the second counts anew.
    return throttle(open, doubleClickMs, { trailing: false })
  }, [next, previewFile, searchKey, showLocation])

  // Three columns share this width. While searching they take 45% and the folder column 20%, which
  // leaves 35% for the name and the selection boxes; otherwise 54% is taken and 46% left.
  const width = searchKey ? '15%' : '18%'
  const columns: TableProps<CloudFileItem>['columns'] = [
    {
      title: selectionLabel(selectNum, rows.length, '文件名'),
      key: 'name',
      sorter: inOrder((one, other) => compareFileName(one.name, other.name)),
      render: (_, item) => <MyFileNameCell item={item} searchText={searchKey} onOpen={() => openItem(item)} />,
    },
    {
      title: '大小',
      key: 'fileSize',
      width,
      sorter: inOrder((one, other) => one.fileSize - other.fileSize),
      render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--'),
    },
    {
      title: '类型',
      key: 'ext',
      width,
      filters: getTypeFilters(rows),
      // The new folder passes every filter, or its row would vanish while its name is typed.
      // Labels are compared, not extensions, so extensions with the same label are filtered
      // together.
      onFilter: (label, { ext, isAdd }) => isAdd || getFileKindLabel(ext) === label,
      render: (_, { ext }) => getFileKindLabel(ext),
    },
    {
      title: '更新时间',
      key: 'updateTime',
      width,
      sorter: inOrder((one, other) => one.updateTime - other.updateTime),
      render: (_, { updateTime }) => (
        <span className={styles.time}>{updateTime > 0 && dayjs(updateTime).format('MM-DD  HH:mm')}</span>
      ),
    },
  ]
  if (searchKey) {
    columns.push({
      title: '所在目录',
      key: 'location',
      width: '20%',
      // The name shown is the parent's, but the uid handed on is the item's own, along with
      // whether it is a folder.
      render: (_, { uid, type, parentDirName }) => (
        <FileNameLabel
          className={styles.location}
          name={parentDirName}
          extIcon={FileKind.folder2}
          onClick={() => void showLocation(uid, type === FileItemType.folder)}
        />
      ),
    })
  }

  return (
    <div ref={setContainer} className={`${fileTableStyles.fileTable} ${styles.table}`} style={{ width: tableWidth }}>
      <DataTable<CloudFileItem>
        {...tableProps}
        rowKey="uid"
        columns={columns}
        components={{ body: { row: MyFileTableRow } }}
        onRow={(item) => ({ item }) as object}
        pagination={false}
        showSorterTooltip={false}
        scroll={{ y: tableHeight === 'auto' ? undefined : tableHeight }}
      />
    </div>
  )
}

/** A new folder stays on top while its name is typed, however the table is sorted. */
const inOrder =
  (compare: (one: CloudFileItem, other: CloudFileItem) => number) =>
  (one: CloudFileItem, other: CloudFileItem, order?: 'ascend' | 'descend' | null) => {
    // The table negates the result for a descending order, so the sign is turned beforehand. If
    // `one` is new, `newFirst` is 0 - 1 = -1, which puts it first; descending, it becomes 1 here
    // and -1 again in the table. For two ordinary rows it is 0 and `compare` decides.
    const newFirst = Number(other.isAdd ?? false) - Number(one.isAdd ?? false)
    return newFirst * (order === 'descend' ? -1 : 1) || compare(one, other)
  }
