import type { CSSProperties, SyntheticEvent } from 'react'
import { sdkIcons } from '../../icons/sdkIcons'
import { BaseModal } from '../BaseModal'
import { CrossIcon } from '../icons'
import { SvgIcon } from '../SvgIcon'
import { WebFrame } from '../WebFrame'
import './ToolWindow.css'

const HEADER_HEIGHT = 40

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

/** A page of the maker's tools in a frame over the stage. */
export function ToolWindow(props: ToolWindowProps) {
  const { autoResize = true, holder, address, frameId, iframeStyle, bodyStyle, onFrameLoad } = props
  const bodyHeight = autoResize ? `calc(70vh - ${HEADER_HEIGHT}px)` : 575

  return (
    <BaseModal
      width={autoResize ? '60vw' : 932}
      wrapClassName="tool-window"
      getContainer={() => holder}
      keyboard={false}
      style={{ minWidth: 554 }}
      styles={{
        mask: { background: 'rgba(0, 0, 0, 0.2)' },
        body: {
          ...bodyStyle,
          minWidth: 554,
          height: autoResize ? '70vh' : 626,
          overflow: 'hidden',
          borderRadius: '12px 12px 0 0',
        },
      }}
    >
      <ToolWindowHeader {...props} />
      <WebFrame
        id={frameId}
        title={props.title}
        className="tool-window-frame"
        address={address}
        style={{ height: bodyHeight, ...iframeStyle }}
        onLoad={onFrameLoad}
      />
    </BaseModal>
  )
}

function ToolWindowHeader({ title, iconClass, headerStyle, closeStyle, onFeedback, onClose }: ToolWindowProps) {
  return (
    <div className="tool-window-header" style={headerStyle}>
      {iconClass && <span className={`tool-window-icon ${iconClass}`} style={closeStyle} />}
      <span className="tool-window-title">{title}</span>
      {onFeedback && (
        <>
          <SvgIcon
            svg={sdkIcons.dictation.feedback}
            width={16}
            height={16}
            className="tool-window-feedback"
            role="button"
            aria-label="反馈"
            onClick={onFeedback}
          />
          <span className="tool-window-divider" />
        </>
      )}
      <button
        type="button"
        id="orvu__third-part-header-close"
        className="orvu__third-part-header-close"
        aria-label="关闭"
        onClick={onClose}
      >
        <SvgIcon svg={CrossIcon} width={20} height={20} />
      </button>
    </div>
  )
}
