import { useEffect, useState } from 'react'
import { LoggerClient, MervikClient } from '@pages/channels'
import {
  BroadcastDisplayMode,
  broadcastDisplayModeNames,
  InteractionStatus,
  TeachingActivityType,
} from '@pages/classroom'
import { getBoardController } from '@pages/features/board'
import { isLinux } from '@pages/features/host-page'
import { InteractionStore } from '@pages/features/interaction'
import { ScreenRecordService } from '@pages/features/screen-record'
import { ActivityProxy } from '@pages/features/teaching/activities/ActivityProxy'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { joinClasses, ToolIcon } from '@pages/ui-kit'
import { ChildWindowManager, useCloseRequest, withWindowProvider } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import styles from './TeachingToolbar.module.css'
import { ToolbarButton } from './ToolbarButton'
import { useInteractionOpening } from './useInteractionOpening'
import { useMainWindowToggle } from './useMainWindowToggle'
import { useToolbarFolding } from './useToolbarFolding'

const { teacher_broadcast } = TeachingActivityType
const { fullscreen, normal } = BroadcastDisplayMode

/** Stays on the teacher's desktop, in place of the main window, while the students see that desktop. */
function TeachingToolbarWindow() {
  const { isFolded, fold, unfold } = useToolbarFolding()
  const toggleMainWindow = useMainWindowToggle()
  // Without it nothing on the screen would say that the broadcast goes on.
  useCloseRequest(() => void fold())
  return (
    <div className={joinClasses(styles.window, !isLinux() && !isFolded && styles.tall)}>
      {isFolded ? (
        <Handle unfold={unfold} />
      ) : (
        <div className={styles.bar}>
          <BoardButtons makeWay={fold} />
          <ToolbarButton icon="app-window" text="授课窗口" onClick={toggleMainWindow} />
          <InteractionButton />
          <RecordButton />
          <DisplayModeButton />
          <ToolbarButton icon="stop-circle" text="结束广播" isEnd onClick={endBroadcast} />
          <span className={styles.divider} />
          <ToolbarButton icon="caret-up" text="收起" onClick={() => void fold()} />
        </div>
      )}
    </div>
  )
}

/** Until a pointer that has come to click has done so. */
const clickMs = 300

/** Opens the toolbar below itself. Gone before a click, it would let that through to the board or the courseware. */
function Handle({ unfold }: { unfold: () => void }) {
  const [isReached, setReached] = useState(false)
  useEffect(() => {
    if (!isReached) return
    const timer = setTimeout(unfold, clickMs)
    return () => clearTimeout(timer)
  }, [isReached, unfold])
  return (
    <div
      className={styles.handle}
      title="展开"
      onPointerEnter={() => setReached(true)}
      onPointerLeave={() => setReached(false)}
      onPointerDown={() => setReached(false)}
      onClick={unfold}
    >
      <ToolIcon name="caret-down" />
    </div>
  )
}

function BoardButtons({ makeWay }: { makeWay: () => Promise<void> }) {
  function open(board: 'desktop' | 'blackboard', event: string) {
    MervikClient.push(event)
    // The teacher may write on a picture of the desktop, in which the toolbar would stay.
    makeWay()
      .then(() => getBoardController().open(board))
      .catch(logFailure)
  }
  return (
    <>
      <ToolbarButton icon="pencil-simple" text="批注" onClick={() => open('desktop', 'broadcast_note')} />
      <ToolbarButton icon="chalkboard-simple" text="黑板" onClick={() => open('blackboard', 'broadcast_blackboard')} />
    </>
  )
}

function InteractionButton() {
  const openInteraction = useInteractionOpening()
  const isAnswering = InteractionStore(({ interactionInfo }) => interactionInfo?.status === InteractionStatus.ing)
  return (
    <ToolbarButton
      icon="list-checks"
      text={isAnswering ? '答题中' : '答题互动'}
      active={isAnswering}
      onClick={() => void openInteraction()}
    />
  )
}

function RecordButton() {
  const isRecording = CrossTeachingStore(({ screenRecordInfo }) => screenRecordInfo?.role === 'teacher')
  if (!isRecording) {
    return (
      <ToolbarButton icon="record" text="录屏" onClick={() => void ScreenRecordService.startTeacherScreenRecord()} />
    )
  }
  // The window asks whether it is to end.
  const askToEnd = () => ChildWindowManager.getInstance().show(WindowKey.recordScreen)
  return <ToolbarButton icon="record" text="结束录屏" active onClick={askToEnd} />
}

/** Shows how students see the broadcast, and changes it. */
function DisplayModeButton() {
  const mode = GlobalStore(({ teachingActivityStates }) => {
    const broadcast = teachingActivityStates.find(({ type }) => type === teacher_broadcast)
    return (broadcast?.data as { displayMode?: BroadcastDisplayMode } | undefined)?.displayMode ?? fullscreen
  })
  function change() {
    const displayMode = mode === fullscreen ? normal : fullscreen
    if (displayMode === normal) MervikClient.push('window_broadcast')
    ActivityProxy.updateActivityData(teacher_broadcast, { displayMode }).catch(logFailure)
  }
  return (
    <ToolbarButton
      icon={mode === fullscreen ? 'frame-corners' : 'picture-in-picture'}
      text={broadcastDisplayModeNames[mode]}
      onClick={change}
    />
  )
}

const endBroadcast = () => void ActivityProxy.endActivity(teacher_broadcast).catch(logFailure)

/** The buttons go on showing what the shared state says. */
const logFailure = (error: unknown) => LoggerClient.error('[teaching toolbar]', error)

export default withWindowProvider(WindowKey.teachingToolbar)(TeachingToolbarWindow)
