import { useState } from 'react'
import { ChevronDownIcon, joinClasses } from '@pages/ui-kit'
import styles from './GroupResultCard.module.css'
import { type GroupResultStats, percentText, secondsText } from './lessonResults'
import { LessonResultTable } from './LessonResultTable'

const rowsShownAtFirst = 3

/** `place` counts from 1. */
export function GroupResultCard({ place, stats }: { place: number; stats: GroupResultStats }) {
  const [isOpen, setOpen] = useState(false)
  const { group, sta, list } = stats
  return (
    <section className={styles.card}>
      <header className={styles.header}>
        <b>
          {place}、{group.groupName}
        </b>
        <span>正确率：{percentText(sta.avgCorrectRate)}</span>
        <span>用时：{secondsText(sta.avgDuration)}</span>
      </header>
      <div className={isOpen ? undefined : styles.clipped}>
        <LessonResultTable results={list} />
      </div>
      {list.length > rowsShownAtFirst && (
        <button type="button" className={styles.more} onClick={() => setOpen(!isOpen)}>
          {isOpen ? '收起详情' : '展开更多'}
          <ChevronDownIcon className={joinClasses(styles.arrow, isOpen && styles.turned)} />
        </button>
      )}
    </section>
  )
}
