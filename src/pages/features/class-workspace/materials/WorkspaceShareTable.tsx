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
import { classWorkspaceStore, CloudFileType, FileItemType } from '@pages/files'
import { Empty, FileNameLabel, Spin, ToolIcon } from '@pages/ui-kit'
import { useShareRecordActions } from './useShareRecordActions'
import type { SharedItem, useWorkspaceShareList } from './useWorkspaceShareList'

const width = '18%'

export function WorkspaceShareTable({ materials }: { materials: ReturnType<typeof useWorkspaceShareList> }) {
  const { resourceTableProps, selectedResources, loading, hasFailed, next } = materials
  const { previewFile } = useFilePreview()
  const limited = useOpenLimit()
  const rows = resourceTableProps.dataSource
  if (loading) return <Spin />
  if (hasFailed) return <LoadErrorEmpty onClick={classWorkspaceStore.get().refreshShareResources} />
  if (rows.length === 0) return <Empty image="fileEmpty" desc="暂无资料" />

  const open = (item: SharedItem) => (item.type === FileItemType.folder ? next(item.uid) : void previewFile(item))
  return (
    <FileTable<SharedItem>
      {...resourceTableProps}
      columns={[
        nameColumn({
          rows,
          selectNum: selectedResources.length,
          renderName: (item) => (
            <RecordNameCell
              onDoubleClick={() => limited(item.uid, () => open(item))}
              left={<FileNameLabel name={item.name} extIcon={item.ext} />}
              right={<RowTools item={item} />}
            />
          ),
        }),
        sizeColumn(width),
        kindColumn(width, rows),
        timeColumn({ title: '添加时间', width, format: 'MM/DD  HH:mm' }),
      ]}
    />
  )
}

function RowTools({ item }: { item: SharedItem }) {
  const { download } = useMyFileActions()
  const { deleteRecords } = useShareRecordActions()
  const { shareRecordUid, fileInfoResp } = item
  return (
    <>
      {fileInfoResp?.fileType !== CloudFileType.vxCloud && (
        <IconToolButton title="下载" onClick={() => void download(item)}>
          <ToolIcon name="download-simple" />
        </IconToolButton>
      )}
      {shareRecordUid && (
        <IconToolButton title="取消下发" onClick={() => deleteRecords([{ shareRecordUid }])}>
          <ToolIcon name="arrow-u-up-left" />
        </IconToolButton>
      )}
    </>
  )
}
