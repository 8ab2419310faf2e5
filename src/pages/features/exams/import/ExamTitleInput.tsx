/*
 * A labelled text field for the exam title that passes its parent the bare text on each change, at
 * most 200 characters.
 */
import { TextInput } from '@pages/ui-kit'
import { FieldLabel } from '../FieldLabel'
import styles from './ExamTitleInput.module.css'

export const ExamTitleInput = ({ onChange }: { onChange: (title: string) => void }) => (
  <div className={styles.row}>
    <FieldLabel text="标题" />
    <TextInput
      className={styles.field}
      placeholder="请输入考试的标题"
      allowClear
      maxLength={200}
      onChange={({ target }) => onChange(target.value)}
    />
  </div>
)
