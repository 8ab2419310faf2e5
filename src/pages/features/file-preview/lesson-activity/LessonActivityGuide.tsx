import { CloseIcon, Modal, ToolIcon, type ToolIconName } from '@pages/ui-kit'
import styles from './LessonActivityGuide.module.css'

const steps: { icon: ToolIconName; text: string }[] = [
  { icon: 'paper-plane-tilt', text: '下发活动' },
  { icon: 'student', text: '学生作答' },
  { icon: 'trophy', text: '查看排名' },
]

interface LessonActivityGuideProps {
  open: boolean
  onStart: () => void
  onClose: () => void
}

/** Tells what will happen, before the first lesson activity. */
export const LessonActivityGuide = ({ open, onStart, onClose }: LessonActivityGuideProps) => (
  <Modal open={open} header={null} width={391} bodyClassName={styles.card} contentClassName={styles.content}>
    <h2 className={styles.title}>全员参与课堂活动</h2>
    <ol className={styles.steps}>
      {steps.map(({ icon, text }) => (
        <li key={text}>
          <ToolIcon name={icon} />
          {text}
        </li>
      ))}
    </ol>
    <button type="button" className={styles.start} onClick={onStart}>
      开始答题
    </button>
    <p className={styles.kinds}>只支持 【趣味分类】、【超级分类】、【知识配对】、【选词填空】</p>
    <button type="button" className={styles.close} title="关闭" onClick={onClose}>
      <CloseIcon />
    </button>
  </Modal>
)
