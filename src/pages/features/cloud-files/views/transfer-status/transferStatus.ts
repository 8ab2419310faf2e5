import type { FileTransferStatus } from '@shared/transfer-record'

export interface TransferStatusProps {
  status?: FileTransferStatus
  type: 'upload' | 'download'
  /** Bytes. */
  totalSize?: number
  transferSize?: number
}

export interface CircleColours {
  /** Colour of the track. */
  circleOneStroke?: string
  /** Colour of the bar. */
  circleTwoStroke?: string
}

export const transferWord = ({ type }: Pick<TransferStatusProps, 'type'>) => (type === 'upload' ? '上传' : '下载')

export const transferPercent = ({ totalSize, transferSize = 0 }: TransferStatusProps) =>
  totalSize ? (transferSize / totalSize) * 100 : 0
