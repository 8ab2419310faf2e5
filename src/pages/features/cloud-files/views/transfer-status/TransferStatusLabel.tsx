import { formatFileSize } from '@pages/files'
import { CrossCircleIcon, Progress, ToolIcon } from '@pages/ui-kit'
import { FileTransferStatus as Status } from '@shared/transfer-record'
import styles from './TransferStatus.module.css'
import { transferPercent, type TransferStatusProps, transferWord } from './transferStatus'

/** How far a transfer is, with its sizes. */
export function TransferStatusLabel(props: TransferStatusProps) {
  const word = transferWord(props)
  const percent = transferPercent(props)
  const direction = <ToolIcon name={props.type === 'upload' ? 'upload-simple' : 'download-simple'} />
  const reached = percent > 0 && <Progress percent={percent} strokeWidth={4} strokeColor="#A9AEB8" />

  switch (props.status) {
    case Status.finish:
      return (
        <span className={styles.line}>
          {direction} {word}完成
        </span>
      )
    case Status.partialFinish:
      return (
        <span className={styles.line}>
          {direction} {word}部分完成
        </span>
      )
    case Status.error:
    case Status.cacheError:
      return (
        <span className={styles.line}>
          <CrossCircleIcon className={styles.failed} /> {word}失败
        </span>
      )
    case Status.ing:
      return (
        <div>
          {word}中 {formatFileSize(props.transferSize)}/{formatFileSize(props.totalSize)}
          <Progress percent={percent} strokeWidth={4} trailColor="#E5E6EB" />
        </div>
      )
    case Status.pending:
    case Status.valid:
      return <div>等待中{reached}</div>
    case Status.stop:
      return (
        <div>
          {word}暂停{reached}
        </div>
      )
    default:
      return <>等待中</>
  }
}
