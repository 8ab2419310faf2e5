/*
 * A button for one sample paper: it shows the label but passes the paper's name to onClick, so one
 * handler can serve several tabs.
 */
import { joinClasses } from '@pages/ui-kit'
import styles from './ExamSampleTab.module.css'

interface ExamSampleTabProps {
  /** Name of the sample paper. */
  data: string
  selected: boolean
  /** Counts from 1. */
  label: string | number
  onClick: (paperName: string) => void
}

export const ExamSampleTab = ({ data, selected, label, onClick }: ExamSampleTabProps) => (
  <button
    type="button"
    className={joinClasses(styles.tab, selected && styles.selected)}
    aria-pressed={selected}
    onClick={() => onClick(data)}
  >
    文档示例{label}
  </button>
)
