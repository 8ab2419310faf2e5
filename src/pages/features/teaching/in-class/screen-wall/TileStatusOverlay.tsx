import { TeachingActivityType } from '@pages/classroom'
import { joinClasses, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import styles from './TileStatusOverlay.module.css'
import type { CoveringActivity } from './tileScreenContent'

type Status = 'noLan' | CoveringActivity

const { black_screen, remoteControl, handsUp, student_broadcast, take_over_teacher } = TeachingActivityType

const overlays: Record<Status, { text: string; icon?: ToolIconName; look: 'slate' | 'blue' | 'hand' }> = {
  noLan: { text: '不在同一局域网无法获取画面', look: 'slate' },
  [black_screen]: { text: '黑屏管控', icon: 'monitor', look: 'slate' },
  [remoteControl]: { text: '远程控制', icon: 'screencast', look: 'blue' },
  [handsUp]: { text: '举手', icon: 'hand-palm', look: 'hand' },
  [student_broadcast]: { text: '学生演示', icon: 'screencast', look: 'blue' },
  [take_over_teacher]: { text: '接管中', icon: 'user-switch', look: 'blue' },
}

const iconPx = 24
const gapPx = 4

/** Stands where the student's screen would be, and says why it can't be seen. */
export function TileStatusOverlay({ status, screenScale }: { status: Status; screenScale: number }) {
  const { text, icon, look } = overlays[status]
  const isSmall = screenScale < 1
  return (
    <div className={joinClasses(styles.overlay, styles[look])} style={{ gap: isSmall ? 0 : gapPx }}>
      {icon && <ToolIcon name={icon} active fontSize={iconPx * Math.min(screenScale, 1)} />}
      {text}
    </div>
  )
}
