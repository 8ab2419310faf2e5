import { Modal, type ModalProps } from 'antd'
import type { MouseEvent, ReactNode } from 'react'
import './BaseModal.css'
import { CrossIcon } from './icons'
import { SvgIcon } from './SvgIcon'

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
      styles={{ mask: { background: 'rgba(0, 0, 0, 0.2)' } }}
      wrapClassName={['modal-wrapper', wrapClassName].filter(Boolean).join(' ')}
      title={
        title && (
          <div className="modal-wrapper-title">
            {title}
            <SvgIcon
              svg={CrossIcon}
              width={20}
              height={20}
              className="svg-wrapper modal-wrapper-close"
              role="button"
              aria-label="关闭"
              onClick={(event) => void cancel(event)}
            />
          </div>
        )
      }
      footer={footer ?? null}
      onCancel={(event) => void onCancel?.(event)}
      {...modal}
    >
      {children}
    </Modal>
  )
}
