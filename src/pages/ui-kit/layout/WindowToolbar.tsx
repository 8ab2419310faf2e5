import { DragArea, NoDragArea, type DragAreaProps, useCloseRequest } from '@pages/window-system'
import type { ReactElement, ReactNode } from 'react'
import { Button } from '../button/Button'
import { CloseIcon, MaximizeIcon, MinimizeIcon, RestoreIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import { useLeaveQuestion } from '../modal/useLeaveQuestion'
import { Header } from './Header'
import { useSystemButtons } from './useSystemButtons'
import styles from './WindowToolbar.module.css'

export interface WindowToolbarProps {
  left?: ReactNode
  center?: ReactNode
  /** The window's own tools, set off from the rest by a line. */
  right?: ReactNode
  /** Tools right before the system buttons. */
  toolExtend?: ReactNode
  /** The window that the buttons act on. */
  windowKey?: string
  canMinimize?: boolean
  canMaximize?: boolean
  canClose?: boolean
  closeMode?: 'close' | 'hide'
  /** Instead of closing the window. */
  closeClick?: () => void
  /** The window holds what closing would lose, so it asks first. */
  hasChanges?: boolean
  dragWay?: DragAreaProps['dragWay']
  /** Pixels between two tools. */
  toolGap?: number
  /** Pixels on each side of the line. */
  dividerGap?: number
  showBorder?: boolean
  className?: string
  headerClassName?: string
}

/** The title bar of a window without a frame of its own. */
export function WindowToolbar(props: WindowToolbarProps) {
  const { windowKey = 'main', canMinimize = true, canMaximize = false, canClose = true, closeMode = 'close' } = props
  const { right, toolExtend, toolGap = 24, dividerGap = 20 } = props
  const { isMaximized, minimize, toggleMaximize, close, hide } = useSystemButtons(windowKey, canMaximize)
  const askToLeave = useLeaveQuestion()
  const leaveAtOnce = props.closeClick ?? (closeMode === 'close' ? close : hide)
  const leave = () => (props.hasChanges ? askToLeave(leaveAtOnce) : leaveAtOnce())
  useCloseRequest(canClose ? leave : undefined)

  return (
    <div onDoubleClick={canMaximize ? toggleMaximize : undefined}>
      <DragArea dragWay={props.dragWay}>
        <Header
          className={props.headerClassName}
          showBorder={props.showBorder}
          left={props.left}
          center={props.center}
          right={
            <NoDragArea className={joinClasses(styles.tools, props.className)} style={{ gap: toolGap }}>
              {right}
              {right && <div className={styles.divider} style={{ margin: `0 ${dividerGap - toolGap}px` }} />}
              {toolExtend}
              {canMinimize && <SystemButton title="最小化" icon={<MinimizeIcon />} onClick={minimize} />}
              {canMaximize && (
                <SystemButton
                  title={isMaximized ? '向下还原' : '最大化'}
                  icon={isMaximized ? <RestoreIcon /> : <MaximizeIcon />}
                  onClick={toggleMaximize}
                />
              )}
              {canClose && <SystemButton title="关闭" icon={<CloseIcon />} onClick={leave} />}
            </NoDragArea>
          }
        />
      </DragArea>
    </div>
  )
}

function SystemButton({ title, icon, onClick }: { title: string; icon: ReactElement; onClick: () => void }) {
  return (
    <Button type="text" className={joinClasses('noDrag', styles.systemButton)} title={title} onClick={() => onClick()}>
      {icon}
    </Button>
  )
}
