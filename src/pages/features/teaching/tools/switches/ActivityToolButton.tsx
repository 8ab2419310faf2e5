import { IconButton } from '@pages/features/shared'
import type { ToolIconName } from '@pages/ui-kit'

interface Side {
  text: string
  onClick: () => unknown
}

interface ActivityToolButtonProps {
  iconName: ToolIconName
  /** "apply": the activity runs. */
  status?: 'normal' | 'apply'
  normalConfig: Side
  applyConfig: Side
}

/** Switches an activity on, and off again. */
export function ActivityToolButton({ iconName, status, normalConfig, applyConfig }: ActivityToolButtonProps) {
  const isRunning = status === 'apply'
  const { text, onClick } = isRunning ? applyConfig : normalConfig
  return (
    <IconButton iconName={iconName} active={isRunning} onClick={() => void onClick()}>
      {text}
    </IconButton>
  )
}
