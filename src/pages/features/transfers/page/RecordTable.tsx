/*
 * Draws the table of transfer records for one direction, or a picture with a text when there are
 * none. The two exported components take rows, selection and actions from the hooks of their
 * direction and hand them to one shared table that keeps no state itself. Ticks go through
 * rowSelection into the store and come back as selectedResources, from which the first column's
 * title counts them.
 */
import type { ComponentType } from 'react'
import {
  DownloadTransferStatus,
  FileTable,
  RecordNameCell,
  UploadTransferStatus,
  useOpenLimit,
} from '@pages/features/cloud-files'
import { formatFileSize, selectionLabel, type TransferRow } from '@pages/files'
import { Empty } from '@pages/ui-kit'
import { useDownloadRecords, useUploadRecords } from '../records/useTransferRecords'
import { useDownloadRecordTable, useUploadRecordTable } from '../records/useTransferRows'
import { DownloadRecordActions, UploadRecordActions } from './RecordActions'
import { TransferName } from './TransferName'
import styles from './TransferPage.module.css'

interface RecordTableProps extends ReturnType<typeof useUploadRecordTable> {
  clickNextOpr: (row: TransferRow) => Promise<void>
  Status: typeof UploadTransferStatus
  Actions: ComponentType<{ record: TransferRow }>
  emptyText: string
}

export const UploadRecordTable = () => (
  <RecordTable
    {...useUploadRecordTable()}
    clickNextOpr={useUploadRecords().clickNextOpr}
    Status={UploadTransferStatus}
    Actions={UploadRecordActions}
    emptyText="暂无上传记录"
  />
)

export const DownloadRecordTable = () => (
  <RecordTable
    {...useDownloadRecordTable()}
    clickNextOpr={useDownloadRecords().clickNextOpr}
    Status={DownloadTransferStatus}
    Actions={DownloadRecordActions}
    emptyText="暂无下载记录"
  />
)

/**
 * Compares by identity, so a cell is drawn again only when its row object is replaced. Rows of
 * unchanged local records come from a cache and stay the same object. A row changed in place would
 * go on showing its old figures.
 */
const isChanged = (row: TransferRow, before: TransferRow) => row !== before

function RecordTable(props: RecordTableProps) {
  const { resourceTableProps, selectedResources, clickNextOpr, Status, Actions, emptyText } = props
  const { dataSource, rowSelection } = resourceTableProps
  // Called before the early return, because hooks must run in the same order whether or not there
  // are rows.
  const limit = useOpenLimit()
  if (dataSource.length === 0) return <Empty image="fileEmpty" size="small" desc={emptyText} />
  return (
    <FileTable<TransferRow>
      className={styles.records}
      dataSource={dataSource}
      rowSelection={rowSelection}
      rowKey="transferRecordUid"
      columns={[
        {
          title: selectionLabel(selectedResources.length, dataSource.length, '文件名'),
          key: 'fileName',
          shouldCellUpdate: isChanged,
          // A double click starts a transfer that is stopped or has failed, and stops one that
          // runs or waits. For a finished one clickNextOpr does nothing.
          render: (_, row) => (
            <RecordNameCell
              onDoubleClick={() => limit(row.transferRecordUid, () => void clickNextOpr(row))}
              left={<TransferName row={row} />}
              right={<Actions record={row} />}
            />
          ),
        },
        {
          title: '大小',
          key: 'fileSize',
          width: 114,
          shouldCellUpdate: isChanged,
          // The size is text, so '0' still counts as a size and is formatted; only an empty or
          // absent one becomes '--'.
          render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--'),
        },
        {
          title: '状态',
          key: 'status',
          width: 114,
          shouldCellUpdate: isChanged,
          render: (_, { localTransfer: { status, totalSize, transferSize } }) => (
            <Status
              mode="mix"
              {...{ status, totalSize, transferSize }}
              circleOneStroke="#FFE4BA"
              circleTwoStroke="#FF7D00"
            />
          ),
        },
      ]}
    />
  )
}
