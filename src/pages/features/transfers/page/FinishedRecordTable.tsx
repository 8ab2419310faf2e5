import { throttle } from 'lodash-es'
import type { UIEvent } from 'react'
import { FileOpenClient } from '@pages/channels'
import {
  DownloadTransferStatus,
  FileItemType,
  formatFileSize,
  RecordNameCell,
  selectionLabel,
  type TransferRow,
  TransferType,
  UploadTransferStatus,
  useMyFileActions,
} from '@pages/features/cloud-files'
import { RangeSelectArea, RangeSelectItem } from '@pages/range-select'
import { DataTable, Empty, fileTableStyles, joinClasses, Spin, useTableHeight } from '@pages/ui-kit'
import { useTransferRecordSync } from '../records/cloudRecords'
import { OpenLocationTool, RowTool, tellMissing } from './RecordActions'
import { doubleClickMs } from './RecordTable'
import { TransferName } from './TransferName'
import styles from './TransferPage.module.css'
import { useFinishedRecordTable } from './useFinishedRecordTable'

/** Pixels from the end at which more rows appear. */
const nearEndPx = 5

const openFile = throttle(
  (localPath: string | undefined) => {
    if (localPath) FileOpenClient.open(localPath).catch(tellMissing)
  },
  doubleClickMs,
  { trailing: false },
)

const uidOf = ({ transferRecordUid }: TransferRow) => transferRecordUid

/** What has been uploaded and downloaded, as the cloud remembers it. */
export function FinishedRecordTable() {
  const { isLoading, ...records } = useFinishedRecordTable()
  if (isLoading) return <Spin />
  if (records.rows.length === 0) return <Empty image="fileEmpty" desc="暂无传输记录" />
  return <FinishedRows {...records} />
}

function FinishedRows(props: Omit<ReturnType<typeof useFinishedRecordTable>, 'isLoading'>) {
  const { rows, selected, select, showMore } = props
  const { tableHeight, tableWidth, container, setContainer } = useTableHeight()
  const selectedKeys = selected.map(uidOf)

  function scroll({ currentTarget: { scrollHeight, scrollTop, clientHeight } }: UIEvent<HTMLDivElement>) {
    if (scrollHeight - scrollTop - clientHeight <= nearEndPx) showMore()
  }
  return (
    <div
      ref={setContainer}
      className={joinClasses(fileTableStyles.fileTable, styles.finished)}
      style={{ width: tableWidth }}
    >
      <RangeSelectArea
        root={() => container}
        container={() => container}
        selections={{ dataSource: rows, uniqueKey: uidOf, selectedKey: selectedKeys, onSelectChange: select }}
      />
      <DataTable<TransferRow>
        key={`finishRecordList${tableHeight}`}
        dataSource={rows}
        rowKey={uidOf}
        rowSelection={{ selectedRowKeys: selectedKeys, onChange: (_, ticked) => select(ticked) }}
        pagination={false}
        showSorterTooltip={false}
        scroll={{ y: tableHeight === 'auto' ? undefined : tableHeight }}
        onScroll={scroll}
        columns={[
          {
            title: selectionLabel(selected.length, rows.length, '文件名'),
            key: 'fileName',
            render: (_, row) => (
              <RangeSelectItem uKey={uidOf(row)}>
                <RecordNameCell
                  onDoubleClick={() => openFile(row.localPath)}
                  left={<TransferName row={row} />}
                  right={<RowTools row={row} />}
                />
              </RangeSelectItem>
            ),
          },
          { title: '大小', key: 'fileSize', width: '18%', render: (_, { fileSize }) => formatFileSize(fileSize) },
          { title: '状态', key: 'status', width: '20%', render: (_, row) => <FinishedStatus row={row} /> },
        ]}
      />
    </div>
  )
}

function FinishedStatus({ row: { transferType, localTransfer } }: { row: TransferRow }) {
  const Status = transferType === TransferType.upload ? UploadTransferStatus : DownloadTransferStatus
  return <Status status={localTransfer.status} />
}

function RowTools({ row }: { row: TransferRow }) {
  const { findLocation } = useMyFileActions()
  const { deleteFinishTransferRecord, fetchResource } = useTransferRecordSync()
  const { transferType, fileItemUid, itemType, localPath } = row
  const openLocation = () =>
    transferType === TransferType.upload
      ? findLocation(fileItemUid, itemType === FileItemType.folder)
      : FileOpenClient.openLocation(localPath ?? '')
  return (
    <>
      <OpenLocationTool open={openLocation} />
      <RowTool title="删除" icon="trash" onClick={() => deleteFinishTransferRecord([row]).then(fetchResource)} />
    </>
  )
}
