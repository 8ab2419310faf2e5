/*
 * Shows the list of useWorkspaceHomeworkList as a table, or in its place a spinner, a failure or
 * an empty state. Columns depend on how deep the open folder lies and on whether a search is on. A
 * double click enters a folder through the list's next or previews a file, while the tools of a
 * row download or delete that one item. The running collection, read from GlobalStore, decides
 * which folder goes without a time.
 */
import type { TableColumnType } from 'antd'
import { MervikClient } from '@pages/channels'
import {
  FileTable,
  IconToolButton,
  kindColumn,
  nameColumn,
  RecordNameCell,
  sizeColumn,
  timeColumn,
  useFilePreview,
  useMyFileActions,
  useOpenLimit,
} from '@pages/features/cloud-files'
import { LoadErrorEmpty } from '@pages/features/shared'
import { classWorkspaceStore, FileItemType, type HomeworkItem, RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Empty, FileKind, FileNameLabel, Spin, ToolIcon } from '@pages/ui-kit'
import { deleteHomework } from './deleteHomework'
import { findCollectingDir } from './findCollectingDir'
import { isStagingFolder } from './toHomeworkItems'
import type { useWorkspaceHomeworkList } from './useWorkspaceHomeworkList'
import styles from './WorkspaceHomeworkTable.module.css'

interface WorkspaceHomeworkTableProps {
  /**
   * The hook runs in the parent, which shares this one result between the table and the toolbar.
   */
  homework: ReturnType<typeof useWorkspaceHomeworkList>
  /** Whether the open folder was filled by collections or without them. */
  rootDirType: RootDirType.work | RootDirType.Staging
}

export function WorkspaceHomeworkTable({ homework, rootDirType }: WorkspaceHomeworkTableProps) {
  const { resourceTableProps, selectedResources, breadcrumbs, searchKey, loading, hasFailed } = homework
  const timeTitle = rootDirType === RootDirType.Staging ? '更新时间' : '收取时间'
  // This hook and the next stay above the early returns, since React needs the same hooks in the
  // same order at each render.
  const time = useTimeColumn(timeTitle, breadcrumbs.length === 1)
  const open = useOpenHomework(homework)
  const rows = resourceTableProps.dataSource
  if (loading) return <Spin />
  // Asked before the rows are counted, so that a failed load isn't shown as a class without
  // homework.
  if (hasFailed) return <LoadErrorEmpty onClick={classWorkspaceStore.get().refreshHomeworkResources} />
  if (rows.length === 0) {
    return searchKey ? (
      <Empty image="searchEmpty" desc="没有找到相应的内容" />
    ) : (
      <Empty image="fileEmpty" desc="暂无作业" />
    )
  }

  const name = nameColumn<HomeworkItem>({
    rows,
    selectNum: selectedResources.length,
    renderName: (item) => (
      <RecordNameCell
        onDoubleClick={() => open(item)}
        left={<FileNameLabel name={item.name} extIcon={item.ext} searchText={searchKey} />}
        right={<RowTools item={item} />}
      />
    ),
  })
  // The class itself holds folders only.
  const kind = breadcrumbs.length > 1 || searchKey ? [kindColumn(searchKey ? '15%' : '18%', rows)] : []
  // Search results can come from different folders, so only they need to say where they lie.
  const location = searchKey ? [locationColumn] : []
  return (
    <FileTable<HomeworkItem>
      // Another list begins without the order and filters of the last one.
      key={searchKey ? 'found' : 'folder'}
      {...resourceTableProps}
      columns={[name, ...kind, sizeColumn('18%'), time, ...location]}
    />
  )
}

/** Folders among search results stay closed. */
function useOpenHomework({ next, searchKey }: WorkspaceHomeworkTableProps['homework']) {
  const { previewFile } = useFilePreview()
  const limited = useOpenLimit()
  function open(item: HomeworkItem) {
    // Returns for each folder, entered or not, so that view_work is reported for files only.
    if (item.type === FileItemType.folder) return void (searchKey || next(item.uid))
    void previewFile(item)
    MervikClient.push('view_work', {})
  }
  return (item: HomeworkItem) => limited(item.uid, () => open(item))
}

/** Folders that are still being filled have no time yet. */
function useTimeColumn(title: string, isClassLevel: boolean): TableColumnType<HomeworkItem> {
  // Used as a selector, so the table is drawn again when a collection starts or ends, and the
  // folder's time appears once it has ended.
  const collectingDir = GlobalStore(findCollectingDir)
  const column = timeColumn<HomeworkItem>({ title, width: '18%', format: 'MM-DD HH:mm' })
  // Shows '--' in three cases: an updateTime of 0, the folder being filled, and a staging folder
  // in the list of the class itself.
  const hasTime = (item: HomeworkItem) =>
    item.updateTime > 0 && item.uid !== collectingDir && !(isClassLevel && isStagingFolder(item))
  return {
    ...column,
    // A staging folder compares as equal to whatever it meets, so its own time doesn't count. Two
    // other rows with 60000 and 120000 give -60000, the earlier one first.
    sorter: (one, other) => (isStagingFolder(one) || isStagingFolder(other) ? 0 : one.updateTime - other.updateTime),
    // timeColumn has to supply a render function; the spread above keeps it in column, and it is
    // called here only for rows with a time.
    render: (value, item, index) => (hasTime(item) ? column.render!(value, item, index) : '--'),
  }
}

const locationColumn: TableColumnType<HomeworkItem> = {
  title: '所在目录',
  key: 'location',
  width: '20%',
  // The name is empty for what lies directly in the class, which shows as '--'.
  render: (_, { parentDirName }) =>
    parentDirName ? (
      <FileNameLabel className={styles.location} name={parentDirName} extIcon={FileKind.folder2} />
    ) : (
      '--'
    ),
}

function RowTools({ item }: { item: HomeworkItem }) {
  const { download } = useMyFileActions()
  function downloadItem() {
    // Reported at the click, whatever becomes of the download.
    MervikClient.push('download_work', {})
    void download(item)
  }
  return (
    <>
      <IconToolButton title="下载" onClick={downloadItem}>
        <ToolIcon name="download-simple" />
      </IconToolButton>
      <IconToolButton title="删除" onClick={() => deleteHomework([item])}>
        <ToolIcon name="trash" />
      </IconToolButton>
    </>
  )
}
