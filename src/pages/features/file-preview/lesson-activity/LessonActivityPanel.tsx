import { useState } from 'react'
import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { useActivityStates } from '@pages/features/shared'
import type { LessonActivityData } from '@pages/features/teaching/activities/kinds/classwork/LessonActivity'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { LessonActivityGuide } from './LessonActivityGuide'
import styles from './LessonActivityPanel.module.css'
import { LessonActivityResultModal } from './LessonActivityResultModal'
import { useLessonActivityControl } from './useLessonActivityControl'

/** The slides that students' devices can play. */
const playedByStudents = ['Classify', 'SuperClassify', 'TextMatch', 'GapFilling']

/** Lets the whole class do what the slide asks for, and shows how it does. */
export function LessonActivityPanel({ data }: { data: LessonActivityData }) {
  const isInClass = GlobalStore(({ inClassInfo }) => Boolean(inClassInfo))
  return isInClass ? <InClassPanel data={data} /> : null
}

function InClassPanel({ data }: { data: LessonActivityData }) {
  const { teachingActivities } = useActivityStates()
  const lesson = teachingActivities.find(({ type }) => type === TeachingActivityType.lesson_activity)
  const { startLessonActivity, endLessonActivity } = useLessonActivityControl(data)
  const [isGuideOpen, setGuideOpen] = useState(false)

  function handlePress() {
    if (!playedByStudents.includes(data.activityType)) return showMessage({ msg: '暂不支持该课堂活动' })
    if (GlobalStore.get().teachingActivityLeading.lessonActivity) setGuideOpen(true)
    else void startLessonActivity()
  }

  function startFromGuide() {
    void startLessonActivity()
    setGuideOpen(false)
    GlobalStore.set({ teachingActivityLeading: { lessonActivity: false } })
  }

  return (
    <>
      <button type="button" className={styles.start} onClick={handlePress}>
        全员参与
      </button>
      <LessonActivityGuide open={isGuideOpen} onStart={startFromGuide} onClose={() => setGuideOpen(false)} />
      {lesson?.status === TeachingActivityStatus.ing && (
        <LessonActivityResultModal memberCount={lesson.memberList.length} onEnd={() => void endLessonActivity()} />
      )}
    </>
  )
}
