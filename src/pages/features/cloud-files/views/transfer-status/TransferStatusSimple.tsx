import { FileOpenClient } from '@pages/channels'
import { tellUnopened } from '@pages/features/shared/openOutside'
import { Button, CircleProgress, showMessage } from '@pages/ui-kit'
import { FileTransferStatus as Status } from '@shared/transfer-record'
import styles from './TransferStatus.module.css'
import { type CircleColours, transferPercent, type TransferStatusProps, transferWord } from './transferStatus'

export interface TransferStatusSimpleProps extends TransferStatusProps, CircleColours {
  /** Where the file is on this machine, when it is there. */
  localPath?: string
  /** Instead of opening the local file. */
  onOpen?: () => unknown
}

/** How far a transfer is, with a link to the file once it is there. */
export function TransferStatusSimple(props: TransferStatusSimpleProps) {
  const { status, localPath, circleOneStroke, circleTwoStroke } = props
  const word = transferWord(props)

  async function open() {
    try {
      await (props.onOpen ? props.onOpen() : FileOpenClient.open(localPath!))
    } catch {
      void tellUnopened(localPath!, () => showMessage({ msg: '文件不存在，请重新下载' }))
    }
  }
  const openLink = localPath && (
    <Button type="link" className={styles.link} onClick={() => void open()}>
      立即打开
    </Button>
  )

  switch (status) {
    case Status.finish:
      return openLink || <>{word}完成</>
    case Status.partialFinish:
      return <>部分完成</>
    case Status.error:
    case Status.cacheError:
    case Status.syncError:
      return <>{word}失败</>
    case Status.ing:
      return (
        <span className={styles.line}>
          <CircleProgress percent={transferPercent(props)} strokeWidth={4} {...{ circleOneStroke, circleTwoStroke }} />
          {word}中
        </span>
      )
    case Status.pending:
    case Status.valid:
      return <>准备中...</>
    case Status.stop:
      return <>已暂停</>
    default:
      return openLink || <>未{word}</>
  }
}
