import {
  forwardRef,
  useEffect,
  useImperativeHandle,
  useRef,
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
} from 'react'
import { createPortal } from 'react-dom'
import { Button } from '../button/Button'
import { CloseIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import { useFollowingState } from '../useFollowingState'
import styles from './Modal.module.css'

type Container = HTMLElement | (() => HTMLElement)

export interface ModalProps {
  open?: boolean
  title?: ReactNode
  /** The header has a close button. */
  closable?: boolean
  /** The modal closed itself; `open` is the owner's to follow. */
  onClose?: () => void
  width?: CSSProperties['width']
  container?: Container
  /** null: no header. Absent: the header with title and close button. */
  header?: ReactNode
  mask?: boolean
  /** A line under the header. */
  border?: boolean
  className?: string
  bodyClassName?: string
  headerClassName?: string
  titleClassName?: string
  contentClassName?: string
  children?: ReactNode
}

export interface ModalHandle {
  destroy: () => void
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

export const Modal = forwardRef<ModalHandle, ModalProps>(function Modal(props, ref) {
  const { open = false, mask = true, container = defaults.container ?? document.body } = props
  const [isVisible, setVisible] = useFollowingState(open)

  function close() {
    setVisible(false)
    props.onClose?.()
  }
  useImperativeHandle(ref, () => ({ destroy: close }))
  const panel = useKeyboard(isVisible && mask)

  const hasCross = props.header === undefined && props.closable !== false
  function closeByKey({ key, nativeEvent, target, currentTarget }: KeyboardEvent) {
    // Menus and dialogs that stand over this one have their own use for the key.
    if (key === 'Escape' && !nativeEvent.isComposing && hasCross && currentTarget.contains(target as Node)) close()
  }

  if (!isVisible) return null
  return createPortal(
    <div
      className={joinClasses(styles.modalWrap, mask && styles.modalMask, props.className, 'modal')}
      style={defaults.maskStyle}
    >
      <div
        ref={panel}
        tabIndex={-1}
        onKeyDown={closeByKey}
        className={joinClasses(styles.modal, props.bodyClassName)}
        style={{ width: props.width }}
        role="dialog"
        aria-modal={mask}
      >
        {props.header === undefined ? <ModalHeader {...props} onClose={close} /> : props.header}
        <div className={joinClasses(styles.modalContent, props.contentClassName)}>{props.children}</div>
      </div>
    </div>,
    typeof container === 'function' ? container() : container,
  )
})

/** While the dialog covers the page, keys mustn't reach the button that has opened it. */
function useKeyboard(isTaken: boolean) {
  const panel = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const { activeElement } = panel.current?.ownerDocument ?? document
    if (!isTaken || panel.current!.contains(activeElement)) return
    panel.current!.focus()
    return () => (activeElement as HTMLElement | null)?.focus()
  }, [isTaken])
  return panel
}

function ModalHeader({ title, closable = true, border, headerClassName, titleClassName, onClose }: ModalProps) {
  return (
    <div className={joinClasses(styles.modalHeader, border && styles.modalHeaderBorder, headerClassName)}>
      <div className={joinClasses(styles.modalHeaderTitle, titleClassName)}>{title}</div>
      <div className={styles.modalHeaderTool}>
        {closable && (
          <Button type="text" title="关闭" onClick={onClose}>
            <CloseIcon />
          </Button>
        )}
      </div>
    </div>
  )
}
