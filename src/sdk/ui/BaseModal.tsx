import { Modal, type ModalProps } from 'antd'
import type { MouseEvent, ReactNode } from 'react'
import './BaseModal.css'
import { DialogHeader } from './DialogHeader'

export interface BaseModalProps extends Omit<ModalProps, 'onCancel' | 'title' | 'footer'> {
  title?: ReactNode
  footer?: ReactNode
  /** False, also as a promise, keeps the dialog open. */
  onCancel?(event: unknown): unknown
  /** What closes the dialog. */
  proceed?(): void
}

/** The standard dialog: centred, with a bar of its own, and not closed by a click beside it. */
export function BaseModal({ title, footer, wrapClassName, onCancel, proceed, children, ...modal }: BaseModalProps) {
  async function cancel(event: MouseEvent) {
    if ((await onCancel?.(event)) !== false) proceed?.()
  }

  return (
    <Modal
      width={836}
      open
      closable={false}
      centered
      mask={{ closable: false }}
      wrapClassName={['modal-wrapper', wrapClassName].filter(Boolean).join(' ')}
      title={title && <DialogHeader title={title} onClose={(event) => void cancel(event)} />}
      footer={footer ?? null}
      onCancel={(event) => void onCancel?.(event)}
      {...modal}
    >
      {children}
    </Modal>
  )
}
