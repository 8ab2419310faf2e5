import { Modal } from 'antd'
import type { CSSProperties, ReactNode } from 'react'
import './CustomerDialog.css'
import { DialogHeader } from './DialogHeader'

export interface CustomerDialogProps {
  width?: number
  visible?: boolean
  centered?: boolean
  title?: ReactNode
  content?: ReactNode
  footer?: ReactNode
  /** Called by the dialog's own close button. */
  onClose?(): void
  /** Once it has opened and has the focus, and once it has closed. */
  afterOpenChange?(isOpen: boolean): void
  maskClosable?: boolean
  closable?: boolean
  style?: CSSProperties
  mask?: boolean
  wrapClassName?: string
}

/** A small question or message over the page. */
export function CustomerDialog({
  width = 416,
  visible = true,
  centered = true,
  title = '提示',
  content = '',
  footer = null,
  onClose,
  afterOpenChange,
  maskClosable = false,
  closable = true,
  style,
  mask = true,
  wrapClassName = 'customer-dialog',
}: CustomerDialogProps) {
  return (
    <Modal
      {...{ width, centered, footer, style, wrapClassName, afterOpenChange }}
      title={<DialogHeader title={title} onClose={closable ? onClose : undefined} />}
      closable={false}
      open={visible}
      mask={{ enabled: mask, closable: maskClosable }}
      onCancel={onClose}
    >
      {content}
    </Modal>
  )
}
