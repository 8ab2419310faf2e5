import { throttle } from 'lodash-es'
import { type ComponentType, type ReactNode, useMemo } from 'react'
import {
  DownloadTransferStatus,
  formatFileSize,
  RecordNameCell,
  selectionLabel,
  type TransferRow,
  UploadTransferStatus,
} from '@pages/features/cloud-files'
import { DataTable, Empty, fileTableStyles } from '@pages/ui-kit'
import { useDownloadRecords, useUploadRecords } from '../records/useTransferRecords'
import { useDownloadRecordTable, useUploadRecordTable } from '../records/useTransferRows'
import { DownloadRecordActions, UploadRecordActions } from './RecordActions'
import styles from './RecordTable.module.css'
import { TransferName } from './TransferName'

interface RecordTableProps extends ReturnType<typeof useUploadRecordTable> {
  clickNextOpr: (row: TransferRow) => Promise<void>
  Status: typeof UploadTransferStatus
  Actions: ComponentType<{ record: TransferRow }>
  emptyText: ReactNode
}

export const doubleClickMs = 1000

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

function RecordTable(props: RecordTableProps) {
  const { resourceTableProps, selectedResources, clickNextOpr, Status, Actions, emptyText } = props
  const { dataSource, rowSelection } = resourceTableProps
  const goOn = useMemo(() => throttle(clickNextOpr, doubleClickMs, { trailing: false }), [clickNextOpr])
  if (dataSource.length === 0) return <Empty image="fileEmpty" size="small" desc={emptyText} />
  return (
    <DataTable<TransferRow>
      // Only the rows in sight are drawn: there may be a thousand, and they change while they move.
      virtual
      className={`${fileTableStyles.fileTable} ${styles.table}`}
      dataSource={dataSource}
      rowSelection={{ ...rowSelection, columnWidth: 40 }}
      rowKey="transferRecordUid"
      pagination={false}
      showSorterTooltip={false}
      scroll={{ x: 1, y: 336 }}
      columns={[
        {
          title: selectionLabel(selectedResources.length, dataSource.length, '文件名'),
          key: 'fileName',
          render: (_, row) => (
            <RecordNameCell
              onDoubleClick={() => void goOn(row)}
              left={<TransferName row={row} />}
              right={<Actions record={row} />}
            />
          ),
        },
        {
          title: '大小',
          key: 'fileSize',
          width: 114,
          render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--'),
        },
        {
          title: '状态',
          key: 'status',
          width: 114,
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
