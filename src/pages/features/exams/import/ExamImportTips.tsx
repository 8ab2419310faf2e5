/*
 * Tells in fixed text what the import takes: Word files with choice and true-or-false questions.
 */
import { ToolIcon } from '@pages/ui-kit'
import styles from './ExamImportTips.module.css'

export const ExamImportTips = () => (
  <div className={styles.tips}>
    <div className={styles.heading}>
      <ToolIcon name="lightbulb" fontSize={16} />
      提示
    </div>
    <ul>
      <li>支持上传word</li>
      <li>当前支持选择题、判断题</li>
    </ul>
  </div>
)
