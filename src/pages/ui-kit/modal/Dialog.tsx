import { forwardRef, useImperativeHandle, type CSSProperties, type FocusEvent, type ReactNode, type Ref } from 'react'
import { createPortal } from 'react-dom'
import { joinClasses } from '../joinClasses'
import { useFollowingState } from '../useFollowingState'
import styles from './Modal.module.css'
import { useDialogFocus } from './useDialogFocus'
import { useTypedText } from './useTypedText'

type Container = HTMLElement | (() => HTMLElement)

export interface DialogProps {
  open?: boolean
  /** The dialog closed itself; `open` is the owner's to follow. */
  onClose?: () => void
  width?: CSSProperties['width']
  container?: Container
  mask?: boolean
  className?: string
  bodyClassName?: string
  contentClassName?: string
  children?: ReactNode
}

export interface DialogHandle {
  /** Closes it without a question. */
  destroy: () => void
  /** Whether one of its text fields holds something else than when it was first entered. */
  holdsTypedText: () => boolean
}

interface DialogFrameProps extends DialogProps {
  header?: ReactNode
}

export interface ModalDefaults {
  container?: Container
  maskStyle?: CSSProperties
}

let defaults: ModalDefaults = {}

/** For every modal of the page that is drawn from now on. */
export function setModalDefaults(changes: ModalDefaults) {
  defaults = { ...defaults, ...changes }
}

/**
 * What modals and questions share: a sheet above the page, which has the focus while its mask covers the page. No key
 * closes or answers it.
 */
export const Dialog = forwardRef(function Dialog(props: DialogFrameProps, ref: Ref<DialogHandle>) {
  const { open = false, mask = true, container = defaults.container ?? document.body } = props
  const [isVisible, setVisible] = useFollowingState(open)
  const typedText = useTypedText()
  const panel = useDialogFocus(isVisible && mask)
  useImperativeHandle(ref, () => ({
    destroy() {
      setVisible(false)
      props.onClose?.()
    },
    holdsTypedText: typedText.isChanged,
  }))

  if (!isVisible) return null
  // Tab goes round in the dialog instead of to what lies behind it.
  const edge = mask && <span tabIndex={0} onFocus={() => panel.current!.focus()} />
  return createPortal(
    <div
      className={joinClasses(styles.modalWrap, mask && styles.modalMask, props.className, 'modal')}
      style={defaults.maskStyle}
    >
      {edge}
      <div
        ref={panel}
        tabIndex={-1}
        className={joinClasses(styles.modal, props.bodyClassName)}
        style={{ width: props.width }}
        role="dialog"
        aria-modal={mask}
        onFocus={({ target }: FocusEvent) => typedText.remember(target)}
      >
        {props.header}
        <div className={joinClasses(styles.modalContent, props.contentClassName)}>{props.children}</div>
      </div>
      {edge}
    </div>,
    typeof container === 'function' ? container() : container,
  )
})
