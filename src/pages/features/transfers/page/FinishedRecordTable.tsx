import { type UIEvent, useRef } from 'react'
import {
  DownloadTransferStatus,
  FileTable,
  RecordNameCell,
  UploadTransferStatus,
  useMyFileActions,
  useOpenLimit,
} from '@pages/features/cloud-files'
import { FileItemType, formatFileSize, selectionLabel, type TransferRow, TransferType } from '@pages/files'
import { RangeSelectArea, RangeSelectItem } from '@pages/range-select'
import { Empty, Spin } from '@pages/ui-kit'
import { useTransferRecordSync } from '../records/cloudRecords'
import { openLocal, OpenLocationTool, RowTool } from './RecordActions'
import { TransferName } from './TransferName'
import styles from './TransferPage.module.css'
import { useFinishedRecordTable } from './useFinishedRecordTable'

/** Pixels from the end at which more rows appear. */
const nearEndPx = 5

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
  const area = useRef<HTMLDivElement>(null)
  const limit = useOpenLimit()
  const selectedKeys = selected.map(uidOf)

  function scroll({ currentTarget: { scrollHeight, scrollTop, clientHeight } }: UIEvent<HTMLDivElement>) {
    if (scrollHeight - scrollTop - clientHeight <= nearEndPx) showMore()
  }
  function open({ localPath }: TransferRow) {
    if (localPath) void openLocal(localPath, 'open')
  }
  return (
    <div ref={area} className={styles.finished}>
      <RangeSelectArea
        root={() => area.current}
        container={() => area.current}
        selections={{ dataSource: rows, uniqueKey: uidOf, selectedKey: selectedKeys, onSelectChange: select }}
      />
      <FileTable<TransferRow>
        dataSource={rows}
        rowKey={uidOf}
        rowSelection={{ selectedRowKeys: selectedKeys, onChange: (_, ticked) => select(ticked) }}
        onScroll={scroll}
        columns={[
          {
            title: selectionLabel(selected.length, rows.length, '文件名'),
            key: 'fileName',
            render: (_, row) => (
              <RangeSelectItem uKey={uidOf(row)}>
                <RecordNameCell
                  onDoubleClick={() => limit(row.transferRecordUid, () => open(row))}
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
      : openLocal(localPath ?? '', 'openLocation')
  return (
    <>
      <OpenLocationTool open={openLocation} />
      <RowTool title="删除" icon="trash" onClick={() => deleteFinishTransferRecord([row]).then(fetchResource)} />
    </>
  )
}
