import type { CSSProperties, SyntheticEvent } from 'react'
import { BaseModal } from '../BaseModal'
import { DialogHeader } from '../DialogHeader'
import { WebFrame } from '../WebFrame'
import './ToolWindow.css'

const HEADER_HEIGHT = 40
const FIXED_HEIGHT = 626
const FIXED_FRAME_HEIGHT = 575
const closeName = 'orvu__third-part-header-close'

export interface ToolWindowLook {
  title?: string
  /** True: sized by the view; false: fixed. */
  autoResize?: boolean
  bodyStyle?: CSSProperties
  headerStyle?: CSSProperties
  iframeStyle?: CSSProperties
  /** Of the header's icon. */
  closeStyle?: CSSProperties
}

export interface ToolWindowProps extends ToolWindowLook {
  address: string
  frameId: string
  holder: HTMLElement
  /** The asset's class, which shows its picture. */
  iconClass?: string
  onFrameLoad?(event: SyntheticEvent<HTMLIFrameElement>): void
  onFeedback?(): void
  onClose(): void
}

/** A page of the maker's tools in a frame over the stage. Keys don't close it, because work may be lost with it. */
export function ToolWindow(props: ToolWindowProps) {
  const { autoResize = true, holder, address, frameId, iframeStyle, bodyStyle, onFrameLoad } = props
  const { title, iconClass, headerStyle, closeStyle, onFeedback, onClose } = props
  const frameHeight = autoResize ? `calc(70vh - ${HEADER_HEIGHT}px)` : FIXED_FRAME_HEIGHT

  return (
    <BaseModal
      width={autoResize ? '60vw' : 932}
      wrapClassName="tool-window"
      getContainer={() => holder}
      keyboard={false}
      style={{ minWidth: 554 }}
      styles={{
        body: {
          ...bodyStyle,
          minWidth: 554,
          height: autoResize ? '70vh' : FIXED_HEIGHT,
          overflow: 'hidden',
          borderRadius: '12px 12px 0 0',
        },
      }}
    >
      <DialogHeader
        title={title}
        icon={iconClass && <span className={`tool-window-icon ${iconClass}`} style={closeStyle} />}
        style={headerStyle}
        closeButton={{ id: closeName, className: closeName }}
        onFeedback={onFeedback}
        onClose={onClose}
      />
      <WebFrame
        id={frameId}
        title={title}
        className="tool-window-frame"
        address={address}
        style={{ height: frameHeight, ...iframeStyle }}
        onLoad={onFrameLoad}
      />
    </BaseModal>
  )
}
