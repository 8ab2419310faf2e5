import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { Modal, Tab } from '@pages/ui-kit'
import { AllResultsView } from './AllResultsView'
import { GroupResultList } from './GroupResultList'
import styles from './LessonActivityResultModal.module.css'
import { useLessonActivityResult } from './useLessonActivityResult'

interface LessonActivityResultModalProps {
  memberCount: number
  onEnd: () => void
}

/** Watches the class answer. */
export function LessonActivityResultModal({ memberCount, onEnd }: LessonActivityResultModalProps) {
  const { activityResult } = useLessonActivityResult()
  const hasGroups = CrossTeachingStore((state) => state.getGroupDeviceItem().length > 0)
  const everybody = {
    key: 'all',
    label: '全体结果',
    children: <AllResultsView results={activityResult} memberCount={memberCount} />,
  }
  const groups = { key: 'groups', label: '分组结果', children: <GroupResultList results={activityResult} /> }
  return (
    <Modal open header={null} width={464} contentClassName={styles.content}>
      <h2 className={styles.title}>课堂活动</h2>
      <Tab className={hasGroups ? undefined : styles.single} items={hasGroups ? [everybody, groups] : [everybody]} />
      <button type="button" className={styles.end} onClick={onEnd}>
        结束答题
      </button>
    </Modal>
  )
}
