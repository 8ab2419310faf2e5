import { CircleProgress, SuccessIcon } from '@pages/ui-kit'
import { FileTransferStatus as Status } from '@shared/transfer-record'
import styles from './TransferStatus.module.css'
import { type CircleColours, transferPercent, type TransferStatusProps, transferWord } from './transferStatus'

export interface TransferStatusMixProps extends TransferStatusProps, CircleColours {
  /** What is done, when it is more than a transfer. */
  baseText?: string
}

/** How far a transfer is, in a narrow column. */
export function TransferStatusMix(props: TransferStatusMixProps) {
  const { status, baseText = transferWord(props), circleOneStroke, circleTwoStroke } = props
  switch (status) {
    case Status.finish:
      return (
        <span className={styles.line}>
          <SuccessIcon className={styles.succeeded} /> {baseText}成功
        </span>
      )
    case Status.partialFinish:
      return <>部分成功</>
    case Status.error:
    case Status.cacheError:
    case Status.syncError:
      return <span className={styles.failed}>{baseText}失败</span>
    case Status.ing: {
      const percent = transferPercent(props)
      return (
        <span className={styles.line}>
          <CircleProgress percent={percent} strokeWidth={4} {...{ circleOneStroke, circleTwoStroke }} />
          {Math.round(percent)}%
        </span>
      )
    }
    case Status.stop:
      return <>{baseText}暂停</>
    default:
      return <>等待中...</>
  }
}
