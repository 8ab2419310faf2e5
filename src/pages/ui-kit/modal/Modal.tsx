import { forwardRef, useEffect, useImperativeHandle, useRef, type CSSProperties, type ReactNode } from 'react'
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
  const hasCross = props.header === undefined && props.closable !== false
  const panel = useKeyboard(isVisible && mask, hasCross ? close : undefined)

  if (!isVisible) return null
  return createPortal(
    <div
      className={joinClasses(styles.modalWrap, mask && styles.modalMask, props.className, 'modal')}
      style={defaults.maskStyle}
    >
      <div
        ref={panel}
        tabIndex={-1}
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
function useKeyboard(isTaken: boolean, onEscape?: () => void) {
  const panel = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const { activeElement } = panel.current?.ownerDocument ?? document
    if (!isTaken || panel.current!.contains(activeElement)) return
    panel.current!.focus()
    return () => (activeElement as HTMLElement | null)?.focus()
  }, [isTaken])

  useEffect(() => {
    if (!isTaken || !onEscape) return
    const { ownerDocument: page } = panel.current!
    function listen({ key, isComposing, target }: KeyboardEvent) {
      if (key !== 'Escape' || isComposing) return
      // The page itself has the focus once a button that had it is gone.
      const dialog = target === page.body ? [...page.querySelectorAll('[aria-modal=true]')].at(-1) : target
      if (panel.current!.contains(dialog as Node)) onEscape!()
    }
    page.addEventListener('keydown', listen)
    return () => page.removeEventListener('keydown', listen)
  })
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
