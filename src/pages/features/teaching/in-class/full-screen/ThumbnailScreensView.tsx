import { useEffect, useState, useSyncExternalStore } from 'react'
import { TeachingActivityType } from '@pages/classroom'
import { buildDeviceMenu, getShownTeachingType } from '@pages/features/teaching/devices'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { joinClasses, onFirstClick } from '@pages/ui-kit'
import { useCloseRequest } from '@pages/window-system'
import { isCovered } from '@shared/isForArea'
import barStyles from './FullscreenControlBar.module.css'
import { FullscreenControlBar } from './FullscreenControlBar'
import { isAsking, pressEscape, takeBack } from './leaving'
import { cellSize, gridMarginPx } from './screenPlaces'
import { ThumbnailScreenCell } from './ThumbnailScreenCell'
import styles from './ThumbnailScreensView.module.css'

/** One to four students' screens over the whole main window, which always has it. */
export function ThumbnailScreensView() {
  const screens = GlobalStore((state) => state.thumbnailScreens)
  const isOpen = screens.length > 0
  const display = useDisplay()
  useEscape()
  useCloseRequest(isOpen ? pressEscape : undefined)
  // The screens may close by themselves, as with their class.
  useEffect(() => {
    if (!isOpen) takeBack()
  }, [isOpen])
  if (!isOpen) return null

  const hasSeveral = screens.length > 1
  const size = cellSize(screens.length, display)
  return (
    <div className={styles.view}>
      <div className={styles.screens} style={{ padding: hasSeveral ? gridMarginPx : 0 }}>
        {screens.map((screen) => (
          <ThumbnailScreenCell
            key={screen.student?.teachingDeviceUid}
            thumbnailScreen={screen}
            size={size}
            showBottomTool={hasSeveral}
          />
        ))}
      </div>
      <ControlArea />
    </div>
  )
}

function onResize(listener: () => void) {
  window.addEventListener('resize', listener)
  return () => window.removeEventListener('resize', listener)
}

/** The window goes along when the screen's size changes. */
const useDisplay = () => ({
  width: useSyncExternalStore(onResize, () => window.screen.width),
  height: useSyncExternalStore(onResize, () => window.screen.height),
})

/** Listens from the start, and so before the view of a remote-controlled student, who would get every key. */
function useEscape() {
  useEffect(() => {
    const listen = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || GlobalStore.get().thumbnailScreens.length === 0) return
      // Any other question keeps the key.
      if (!isAsking() && isCovered(document.body)) return
      event.preventDefault()
      event.stopImmediatePropagation()
      pressEscape()
    }
    window.addEventListener('keydown', listen, true)
    return () => window.removeEventListener('keydown', listen, true)
  }, [])
}

function ControlArea() {
  const students = GlobalStore((state) => state.getThumbnailStudents())
  // What can be done hangs on what runs.
  GlobalStore((state) => state.teachingActivityStates)
  CrossTeachingStore((state) => state.screenRecordInfo)
  const isControlled = students.some((student) => getShownTeachingType(student) === TeachingActivityType.remoteControl)
  const isPointerBusy = useRecentPointer()
  return (
    <div className={joinClasses(styles.controls, (isControlled || isPointerBusy) && styles.shown)}>
      <FullscreenControlBar
        toolContainer={
          <div className={barStyles.tools}>
            {buildDeviceMenu(students, true, true, true).map(({ key, label, isEnding, onClick }) => (
              <button
                key={key}
                type="button"
                className={joinClasses(barStyles.tool, isEnding && barStyles.end)}
                onClick={onFirstClick(onClick)}
              >
                {label}
              </button>
            ))}
          </div>
        }
      />
    </div>
  )
}

const restMs = 3000

/** The pointer was moved a moment ago. */
function useRecentPointer() {
  const [isRecent, setRecent] = useState(true)
  useEffect(() => {
    const rest = () => setTimeout(() => setRecent(false), restMs)
    let timer = rest()
    const move = () => {
      clearTimeout(timer)
      timer = rest()
      setRecent(true)
    }
    window.addEventListener('mousemove', move)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('mousemove', move)
    }
  }, [])
  return isRecent
}
