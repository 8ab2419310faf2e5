import { joinClasses } from '@pages/ui-kit'
import styles from './StatusLabel.module.css'

export const StatusLabel = ({ className, text }: { className?: string; text: string }) => (
  <span className={joinClasses(styles.label, className)}>{text}</span>
)

export const StudentDemoLabel = () => <StatusLabel text="学生演示中" />

export const StudentBlackScreenLabel = () => <StatusLabel className={styles.blackScreen} text="学生黑屏中" />
