import { TransferStatusLabel } from './TransferStatusLabel'
import { TransferStatusMix, type TransferStatusMixProps } from './TransferStatusMix'
import { TransferStatusSimple, type TransferStatusSimpleProps } from './TransferStatusSimple'

type Props = Omit<TransferStatusMixProps & TransferStatusSimpleProps, 'type'> & {
  /** Without one, the full view. */
  mode?: 'simple' | 'mix'
}

const createStatusView = (type: 'upload' | 'download') =>
  function TransferStatus({ mode, ...props }: Props) {
    if (mode === 'simple') return <TransferStatusSimple {...props} type={type} />
    if (mode === 'mix') return <TransferStatusMix {...props} type={type} />
    return <TransferStatusLabel {...props} type={type} />
  }

export const UploadTransferStatus = createStatusView('upload')
export const DownloadTransferStatus = createStatusView('download')
