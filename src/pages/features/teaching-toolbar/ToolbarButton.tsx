/*
 * Draws one tool as an icon with its text. `active` goes to the icon and to `aria-pressed`, which
 * React leaves out where `active` is undefined; clicks go through `onFirstClick`.
 */
import { joinClasses, onFirstClick, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import styles from './TeachingToolbar.module.css'

interface ToolbarButtonProps {
  icon: ToolIconName
  text: string
  /** What it stands for is on. */
  active?: boolean
  /** It ends something. */
  isEnd?: boolean
  onClick: () => void
}

export const ToolbarButton = ({ icon, text, active, isEnd, onClick }: ToolbarButtonProps) => (
  <button
    type="button"
    className={joinClasses(styles.tool, isEnd && styles.end)}
    aria-pressed={active}
    onClick={onFirstClick(onClick)}
  >
    <ToolIcon name={icon} active={active} />
    {text}
  </button>
)
