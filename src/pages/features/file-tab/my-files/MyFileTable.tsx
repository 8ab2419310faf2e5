import type { TableProps } from 'antd'
import {
  fileColumns,
  FileTable,
  fileUploadSelection,
  useFileDrop,
  useFilePreview,
  useMyFileActions,
  useOpenLimit,
} from '@pages/features/cloud-files'
import { LoadErrorEmpty } from '@pages/features/shared'
import { TransferNotice } from '@pages/features/transfers'
import { type CloudFileItem, cloudFilesStore, FileItemType, showFileToast } from '@pages/files'
import { Empty, FileKind, FileNameLabel, Spin } from '@pages/ui-kit'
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
  hasFailed: boolean
  /** 1: the root folder. */
  deepLevel: number
}

const dropFiles = (files: File[]) => void fileUploadSelection.dragUploadFiles(files)

export function MyFileTable(props: MyFileTableProps) {
  const { setContainer } = useFileDrop(dropFiles)
  return (
    <div ref={setContainer} className={styles.area}>
      <FileDragArea>
        <Content {...props} />
      </FileDragArea>
    </div>
  )
}

function Content(props: MyFileTableProps) {
  const { tableProps, searchKey, loading, hasFailed, deepLevel } = props
  if (loading) return <Spin />
  if (hasFailed) return <LoadErrorEmpty onClick={cloudFilesStore.get().refreshResources} />
  if (tableProps.dataSource?.length)
    return (
      <>
        <TransferNotice />
        <FileRows {...props} />
      </>
    )
  if (searchKey) return <Empty image="searchEmpty" desc="没有找到相应内容" />
  return deepLevel === 1 ? <MyFileEmpty /> : <Empty image="fileEmpty" desc="暂无文件" />
}

function FileRows({ tableProps, selectNum, searchKey, next }: MyFileTableProps) {
  const { findLocation } = useMyFileActions()
  const { previewFile } = useFilePreview()
  const rows = tableProps.dataSource!

  const showLocation = (uid: string, isFolder: boolean) =>
    findLocation(uid, isFolder).catch(() => showFileToast({ msg: '打开失败' }))
  const limited = useOpenLimit()
  function openItem(item: CloudFileItem) {
    if (item.edit) return
    if (item.type === FileItemType.file) return void previewFile(item)
    if (searchKey) return void showLocation(item.uid, true)
    next(item.uid)
  }

  const columns = fileColumns({
    rows,
    selectNum,
    isSearching: Boolean(searchKey),
    renderName: (item) => (
      <MyFileNameCell item={item} searchText={searchKey} onOpen={() => limited(item.uid, () => openItem(item))} />
    ),
  })
  if (searchKey) {
    columns.push({
      title: '所在目录',
      key: 'location',
      width: '20%',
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
    <FileTable<CloudFileItem>
      {...tableProps}
      showsFirst={rows.some(({ isAdd }) => isAdd)}
      columns={columns}
      components={{ body: { row: MyFileTableRow } }}
      onRow={(item) => ({ item }) as object}
    />
  )
}
