import { FileOpenClient } from '@pages/channels'
import { IconToolButton } from '@pages/features/cloud-files'
import { tellUnopened } from '@pages/features/shared/openOutside'
import type { TransferRow } from '@pages/files'
import { showMessage, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import { FileTransferStatus as Status } from '@shared/transfer-record'
import { useDownloadRecords, useUploadRecords } from '../records/useTransferRecords'

type Actions = Pick<ReturnType<typeof useUploadRecords>, 'start' | 'stop' | 'deleteRecords'>

export const UploadRecordActions = ({ record }: { record: TransferRow }) => (
  <RecordActions record={record} actions={useUploadRecords()} />
)

export const DownloadRecordActions = ({ record }: { record: TransferRow }) => (
  <RecordActions record={record} actions={useDownloadRecords()} localPath={record.localPath} />
)

interface RecordActionsProps {
  record: TransferRow
  actions: Actions
  /** Of what has come to this machine. */
  localPath?: string
}

function RecordActions({ record, actions, localPath }: RecordActionsProps) {
  const { status } = record.localTransfer
  const mayStop = status === Status.ing || status === Status.pending
  const mayRetry = status === Status.error || status === Status.partialFinish
  return (
    <>
      {mayStop && <RowTool title="暂停" icon="pause" onClick={() => actions.stop([record])} />}
      {status === Status.stop && <RowTool title="开始" icon="play" onClick={() => actions.start([record])} />}
      {mayRetry && <RowTool title="重试" icon="arrow-clockwise" onClick={() => actions.start([record])} />}
      {localPath && status !== Status.error && <OpenLocationTool open={() => openLocal(localPath, 'openLocation')} />}
      <RowTool title="删除" icon="trash" onClick={() => actions.deleteRecords([record])} />
    </>
  )
}

/** Shows where the file is, or says that it is gone. */
export const OpenLocationTool = ({ open }: { open: () => Promise<unknown> }) => (
  <RowTool title="打开文件所在位置" icon="folder-open" onClick={() => open().catch(tellMissing)} />
)

/** Opens a file that has come to this machine, or shows where it is. */
export const openLocal = (path: string, how: 'open' | 'openLocation') =>
  FileOpenClient[how](path).catch(() => tellUnopened(path, tellMissing))

const tellMissing = () => showMessage({ msg: '该文件不存在', type: 'error' })

export const RowTool = (props: { title: string; icon: ToolIconName; onClick: () => unknown }) => (
  <IconToolButton title={props.title} onClick={() => void props.onClick()}>
    <ToolIcon name={props.icon} />
  </IconToolButton>
)
